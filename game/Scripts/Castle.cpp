#include "game/Scripts/Castle.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Progress/QuestsInterface.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

void Castle::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("sleepingPrincess", sleepingPrincess)("princeData", princeData);
    fields("princessPosition", princessPosition)("princePosition", princePosition);
    fields("Level", Level)("AreaIndex", AreaIndex);
}

void Castle::OnWake() {
    animator = GetComponent<Animator>();
    if (Player::Current()->Quests->QuestsCharacter.Quests().empty()) return;
    BringGuests();
    ShowProgress();
}

void Castle::OnDestroy() {
    for (const Ref<EntityBase>& guest : guests) {
        if (guest) guest->Destroy(false, true);
    }
}

void Castle::BringGuests() {
    const ZQQuestManager& manager = *Player::Current()->Quests;
    const std::vector<const QuestData*>& quests = manager.QuestsCharacter.Quests();
    if (manager.IsComplete(quests.back())) return;
    Bring(sleepingPrincess, princessPosition, EntityState::IDLE);
    if (Player::Current()->level() < Level || manager.IsComplete(quests.front())) return;
    Bring(princeData, princePosition, EntityState::MOVE);
}

void Castle::Bring(const EntityData* row, const Vector3& position, EntityState state) {
    EntityBase* guest = EntityBase::Create(row, position, 0, Player::Active()->Entities);
    if (!guest) return;
    // Each castle brings its own.
    guest->IsTemporary = true;
    guests.emplace_back(guest);
    if (auto map = guest->GetData<ComponentMapObjectData>()) map->OnSelectFirst.Add(this, &Castle::OnTap);
    guest->ViewObjectCreate();
    guest->StateChange(state);
}

bool Castle::OnTap(bool isOwnTown) {
    if (!AreaManager::GetUnlocked(AreaIndex)) return true;
    if (Player::Current()->level() < Level) {
        SoaringText::instance()->Init(Level, 1);
        return false;
    }
    if (!isOwnTown) return true;
    const ZQQuestManager& manager = *Player::Current()->Quests;
    for (const QuestData* quest : manager.QuestsCharacter.Quests()) {
        if (manager.IsComplete(quest)) continue;
        if (QuestActionsOrder* order = manager.GetActive(quest)) {
            QuestsInterface::Show(order, true);
        } else if (Extensions::Contains(manager.QuestsQueued(), quest)) {
            // Somebody else may stand before the prince.
            ZQQuestManager::OnQuestPending(quest);
        } else {
            SoaringText::instance()->Init(Language::Get("castle_waits"));
        }
        return true;
    }
    return true;
}

// The last quest wakes the princess; the building is whole before that.
void Castle::ShowProgress() {
    const ZQQuestManager& manager = *Player::Current()->Quests;
    const std::vector<const QuestData*>& quests = manager.QuestsCharacter.Quests();
    for (std::size_t stage = quests.size() - 1; stage > 0; --stage) {
        if (!manager.IsComplete(quests[stage - 1])) continue;
        if (animator) animator->CrossFade("broken_" + std::to_string(stage), 0);
        return;
    }
}
