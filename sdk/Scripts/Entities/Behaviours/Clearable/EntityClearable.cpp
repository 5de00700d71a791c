#include "sdk/Scripts/Entities/Behaviours/Clearable/EntityClearable.h"

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/ClearableObject.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Other/ObjectParticle.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// The cleared pieces lie there for a while.
constexpr float restSeconds = 3;

Vector3 RandomStep(float reach) {
    return {Random::Range(-reach, reach), 0, Random::Range(-reach, reach)};
}

}  // namespace

void EntityClearable::Fields(FieldVisitor& fields) {
    EntityBase::Fields(fields);
    fields("Level", Level)("QuestRequired", QuestRequired)("EntityOnClear", EntityOnClear);
    fields("GiveOnClear", GiveOnClear)("SpawnOnClear", SpawnOnClear);
}

void EntityClearable::Init() {
    if (auto map = GetData<ComponentMapObjectData>()) {
        map->OnSelectFirst.Add(this, &EntityClearable::Refuse);
        // It has to be cleared, not put aside.
        map->SetIsDraggable(false);
    }
    viewedAs = EntityDatabase::instance()->Item(EntityOnClear);
}

bool EntityClearable::Refuse(bool) {
    if (GetPlayer()->level() < Level) {
        SoaringText::SayLevel(Level);
        return true;
    }
    const QuestData* quest = QuestDatabase::instance()->Item(QuestRequired);
    if (!quest || GetPlayer()->Quests->IsPlayingOrComplete(quest)) return false;
    SoaringText::Say(Language::Get("wait_button", {Language::Get(quest->Title.tag)}));
    return true;
}

// ---- View ----

SceneObject* EntityClearable::ViewObjectInstantiate(const ::EntityData*) {
    return EntityBase::ViewObjectInstantiate(EntityDataActual());
}

void EntityClearable::OnViewEnable() {
    obj = GetViewComponentInChildren<ClearableObject>();
    if (obj) obj->OnClearEnd.Add(this, &EntityClearable::OnCleared);
}

void EntityClearable::OnViewDisable() {
    if (obj) obj->OnClearEnd.Remove(this, &EntityClearable::OnCleared);
    obj = nullptr;
}

// ---- Clearing ----

void EntityClearable::ClearingBegin() {
    if (obj) obj->ClearingBegin();
}

bool EntityClearable::ClearingEnd() {
    return obj && obj->ClearingEnd();
}

void EntityClearable::OnCleared(bool isSuccess) {
    if (isSuccess) Clear();
    OnClearEnd(isSuccess);
    OnGlobalClearEnd(this, isSuccess);
}

void EntityClearable::Clear() {
    GetPlayer()->Items->AddItems(ItemLight::AsItems(GiveOnClear), ViewGameObject(), StatisticTag::DESTROY,
                                 ProcessMethod::NoCheck);
    for (const SharedItem& item : ItemLight::AsItems(SpawnOnClear)) Scatter(item);
    if (auto* left = EntityBase::Create(viewedAs, ViewObjectPosition(), 0, Controller))
        left->ViewObjectCreate();
    ::Destroy(ViewGameObject(), restSeconds);
    Destroy(false, false);
}

void EntityClearable::Scatter(const SharedItem& item) {
    SceneObject* object = ItemObject::Create(item, ViewObjectWorldPosition() + RandomStep(0.5f))->GetObject();
    // One that was picked up in flight still has it.
    auto* flight = Extensions::GetComponentForced<ObjectParticle>(object);
    flight->Life = -1;
    flight->Drag = {0.98f, 1, 0.98f};
    flight->UseBounce = true;
    flight->BounseKoef = {0.6f, -0.25f, 0.6f};
    flight->Speed = RandomStep(1) + Vector3::Up() * 3;
    flight->Gravity = Vector3::Up() * -9.81f;
}

JsonObject EntityClearable::Serialize() {
    JsonObject record = EntityBase::Serialize();
    // Not that of what follows.
    if (!Defaults) record.Set("sId", EntityDataActual()->id);
    return record;
}
