#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"

#include <array>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/device/Audio.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/Hooks.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "game/Scripts/Payment.h"
#include "game/Tovrana/Population.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/Behaviours/EntityAnimal.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/Road/Path.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr const char* workGroup = "wip";

Vector3 Snapped(const EntityData* entity, const Vector3& position) {
    Vector3 size = ComponentMapObject::GetSize(entity).value_or(Vector3::One());
    return Map::SnapToNavGrid(position, {std::ceil(size.x), std::ceil(size.y), std::ceil(size.z)});
}

}  // namespace

void EntityBuilder::InitStatics() {
    OnGlobalConfirm.Add(&EntityBuilder::Unhook);
}

const EntityData* EntityBuilder::DatabaseEntry() {
    EntityDatabase::Rows rows = EntityDatabase::instance()->GetByBehaviour<EntityBuilder>();
    if (!rows.empty()) return rows.front();
    Log::Error("Can't find object with EntityBuilder behaviour in the database!");
    return nullptr;
}

// ---- A new site ----

EntityBuilder* EntityBuilder::CreateDraggable(const ::EntityData* entity, bool takeMoney) {
    const ::EntityData* row = DatabaseEntry();
    if (!row) return nullptr;
    Vector3 point = GameCamera::instance()->ScreenPointToNavCoord(Pointer::Position());
    auto* site = static_cast<EntityBuilder*>(
        EntityBase::Create(row, Snapped(entity, point), 0, Player::Active()->Entities));
    if (!site) return nullptr;
    Map::BeforeDragCancel.Add(&EntityBuilder::TryCancel);
    Map::BeforeDragEnd.Add(&EntityBuilder::NoConfirm);
    site->ApplyEntity(entity);
    if (!site->pack) {
        Log::Error("Object " + entity->name + " does not have a shop pack, yet was created!");
    }
    site->ViewObjectCreate(entity);
    Ref<EntityBuilder> own = site;
    site->MapObject()->StartDrag(
        [own, takeMoney] {
            if (own) own->BuildTimerStart(own->BuildTime(), false, takeMoney);
        },
        [own] {
            if (own) own->PayDecline();
        });
    site->OnPlaced();
    OnGlobalPlaced(site);
    return own;
}

EntityBuilder* EntityBuilder::CreateStatic(const ::EntityData* entity, const Vector3& position, bool doSnap) {
    const ::EntityData* row = DatabaseEntry();
    if (!row) return nullptr;
    Vector3 place = doSnap ? Snapped(entity, position) : position;
    auto* site = static_cast<EntityBuilder*>(EntityBase::Create(row, place, 0, Player::Active()->Entities));
    if (!site) return nullptr;
    site->ApplyEntity(entity);
    site->isSet = true;
    if (!site->pack) {
        Log::Warning("Building entity that does not have a Shop Pack!");
        auto pack = std::make_shared<EntityBuildData>();
        pack->time = pack->price = 1;
        pack->SetItemType(ItemDatabase::instance()->basicCurrency);
        site->substitutePack = pack;
        site->pack = pack.get();
    }
    site->ViewObjectCreate();
    site->jobs->AddJob(0);
    site->jobs->DoCurrentJob();
    return site;
}

void EntityBuilder::ApplyEntity(const ::EntityData* entity) {
    entityId = entity->id;
    pack = entity->GetPack(GetPlayer());
    if (auto* settings = entity->GetSettings<ComponentMapObjectSettings>()) {
        GetData<ComponentMapObjectData>()->SetMapSize(settings->WorldSize());
    }
    ApplyLogic();
}

void EntityBuilder::ApplyLogic() {
    const ::EntityData* target = Entity();
    auto* settings = target ? target->GetSettings<ComponentMapObjectSettings>() : nullptr;
    if (!settings) return;
    auto map = GetData<ComponentMapObjectData>();
    if (MapObject::NodeTest rule = settings->GetDragLogic()) {
        map->SetIsNodeAvailable(
            [rule, target](const ::MapObject* dragged, const ::EntityData*, const GraphNode* node) {
                return rule(dragged, target, node);
            });
    }
    map->ObjectType = settings->ObjectType;
    map->AreaMethod = settings->AreaMethod;
    map->UseSafety = settings->UseSafety;
}

const EntityData* EntityBuilder::Entity() const {
    return EntityDatabase::instance()->Item(entityId);
}

const EntityData* EntityBuilder::PlacedData() const {
    const ::EntityData* target = Entity();
    return target ? target : EntityDataActual();
}

bool EntityBuilder::IsPlaceSuitable(bool isFree) const {
    bool isAnimal = GetData<ComponentMapObjectData>()->ObjectType == ::MapObject::Type::YardUnit;
    return isAnimal ? EntityAnimal::FindYard(Entity(), ViewObjectWorldPosition()) != nullptr : isFree;
}

const EntityData* EntityBuilder::EntityData() const {
    return isSet ? PlacedData() : EntityDataActual();
}

MapObject* EntityBuilder::MapObject() const {
    return GetData<ComponentMapObjectData>()->mapObject;
}

int EntityBuilder::BuildTime() const {
    return pack ? pack->time : 0;
}

// ---- While it is in the player's hand ----

void EntityBuilder::TryCancel(bool& isAllowed, bool failedToAccept) {
    if (GUIManager::AnyWindowsOpened(true, false)) isAllowed = true;
    // Where there is no room it stays in the hand.
    if (failedToAccept) isAllowed = false;
}

void EntityBuilder::Unhook(EntityBuilder*, bool) {
    Map::BeforeDragCancel.Remove(&EntityBuilder::TryCancel);
    Map::BeforeDragEnd.Remove(&EntityBuilder::NoConfirm);
}

void EntityBuilder::BuildTimerStart(int time, bool forced, bool takeMoney) {
    if (isSet) {
        Log::Error("Trying to build object for the second time");
        return;
    }
    if (!Entity()) {
        Log::Error("Can't start constuction. Entity is not assigned!");
        Destroy(false, true);
        return;
    }
    if (jobs->GotJob()) {
        Log::Warning("Trying to set build timer even though it's already set.");
        return;
    }
    if (Entity()->Category() == EntityCategory::Fence) return PlaceFence(forced, takeMoney);
    if (!forced && takeMoney && !TakeMoney()) return;
    if (!takeMoney) {
        // It may have been sold while it was in the hand.
        if (!GetPlayer()->Entities->RemoveEntityFromStorage(Entity())) return PayDecline();
        isStored = true;
        time = 0;
    }
    isSet = true;
    if (time <= 0) {
        Confirm(true);
        BuiltEntity(false);
        return;
    }
    ViewObjectDestroy();
    jobs->OnProduceFinish.Add(this, &EntityBuilder::OnBuildFinished);
    jobs->AddJob(time);
    ViewObjectCreate();
    Confirm(true);
}

// It becomes part of the house on which, or beside which, it was put down. Nothing is paid for one that the
// house has already.
void EntityBuilder::PlaceFence(bool isPaid, bool takeMoney) {
    Map::Nodes nodes = Map::GetNodes({ViewObjectPosition(), Vector3::One()});
    const ::MapObject* house = nodes.empty() ? nullptr : nodes.front()->GetHouse();
    Ref<HouseFenceBuilder> fences = HouseFenceBuilder::Instance();
    bool isWanted = fences && house && !fences->FenceExists(house->Entity()->ID(), entityId);
    if (isWanted && !takeMoney) isWanted = GetPlayer()->Entities->RemoveEntityFromStorage(Entity());
    if (isWanted) {
        if (!isPaid && takeMoney && !TakeMoney()) return;
        fences->AddFence(Entity(), house->Entity()->ID());
    } else if (isPaid) {
        // The house is gone, or got its fence, while the player paid.
        Player::Current()->Items->AddItem(Price(), nullptr, StatisticTag::BUILD, ProcessMethod::NoCheck);
    }
    Confirm(isWanted);
    Destroy(false, true);
}

SharedItem EntityBuilder::Price() const {
    return pack ? pack->Item() : Item::Coins(0);
}

bool EntityBuilder::TakeMoney() {
    SharedItem price = Price();
    if (price->Count <= 0 ||
        Player::Current()->Items->RemoveItem(price, ViewGameObject(), StatisticTag::BUILD)) {
        return true;
    }
    Ref<EntityBuilder> own = this;
    Payment::Pay(
        price, StatisticTag::BUILD,
        [own, price] {
            if (own) {
                own->BuildTimerStart(own->BuildTime(), true, true);
            } else {
                // The town was left meanwhile.
                Player::Current()->Items->AddItem(price, nullptr, StatisticTag::BUILD,
                                                  ProcessMethod::NoCheck);
            }
        },
        [own] {
            if (own) own->PayDecline();
        },
        ViewGameObject());
    return false;
}

void EntityBuilder::Confirm(bool isAccepted) {
    Extensions::Tell(OnConfirm, isAccepted);
    Extensions::Tell(OnGlobalConfirm, this, isAccepted);
}

void EntityBuilder::PayDecline() {
    Confirm(false);
    if (BuildTime() <= 0) TellBuilt(this, false);
    ViewObjectDestroy();
    Destroy(false, true);
}

// ---- Work ----

void EntityBuilder::Init() {
    jobs = GetData<ComponentJobQueueData>();
    SetComplete(false);
    OnFinalClick.Add(this, &EntityBuilder::SkipFirstClick);
}

// A site without a tent is opened by the second tap.
void EntityBuilder::SkipFirstClick() {
    OnFinalClick.Remove(this, &EntityBuilder::SkipFirstClick);
}

void EntityBuilder::OnBuildFinished(ComponentJobQueueData*, SharedJob) {
    jobs->OnProduceFinish.Remove(this, &EntityBuilder::OnBuildFinished);
    Audio::Play("build");
}

EntityState EntityBuilder::OnStateChanged(EntityState newState) {
    if (CurrentEntityState() != EntityState::PRODUCE || newState == EntityState::PRODUCE) return newState;
    SetComplete(true);
    return EntityState::IDLE;
}

void EntityBuilder::BuildTimerComplete() {
    jobs->DoCurrentJob();
}

void EntityBuilder::SetComplete(bool value) {
    isComplete = value;
    if (!ViewObject) return;
    ShowBubbles();
    if (auto tent = GetViewComponentInChildren<TentGenerator>()) tent->SetRibbonVisible(isComplete);
}

void EntityBuilder::ShowBubbles() {
    if (!pack || pack->FinalizePrice.empty() || isTentOpenening) return;
    if (isComplete) {
        Bubbles::ShowCustom(BubbleNode(), workGroup, {Bubbles::BIcon(Icons::wip)});
    } else {
        Bubbles::Hide(BubbleNode(), workGroup);
    }
}

SceneObject* EntityBuilder::ViewObjectInstantiate(const ::EntityData* row) {
    if (isSet) {
        SceneObject* view = EntityBase::ViewObjectInstantiate(EntityDataActual());
        if (!view || PlacedData()->Category() == EntityCategory::Fence) return view;
        auto map = GetData<ComponentMapObjectData>();
        map->OnSelectFirst.Remove(this, &EntityBuilder::OnSelect);
        map->OnSelectFirst.Add(this, &EntityBuilder::OnSelect);
        return view;
    }
    auto* holder = ::Create<SceneObject>("root");
    holder->SetActive(false);
    SceneObject* model = row->prefab ? row->prefab->Copy() : nullptr;
    if (!model) return holder;
    model->SetParent(holder, Keep::Local);
    model->SetLocalPosition({});
    model->SetActive(true);
    // Its button stands by it, however low it is.
    Bubbles::GetBubbleNode(holder, {0, GetData<ComponentMapObjectData>()->MapSize().y, 0});
    return holder;
}

void EntityBuilder::OnViewEnable() {
    EntityBase::OnViewEnable();
    if (!isSet) return;
    if (auto tent = GetViewComponentInChildren<TentGenerator>()) tent->Cover(*this, isComplete);
    ShowBubbles();
}

std::vector<PushNotifications::Message> EntityBuilder::PushMessage() {
    std::int64_t left = jobs->GotJob() ? jobs->GetCurrentJob()->endingTime - std::int64_t(Clocks::time) : 0;
    if (left <= 0) return {};
    return {{"build", left, "NOTIF_BUILD", {Extensions::CapitalLocalize(PlacedData()->name)}}};
}

// ---- The player opens it ----

bool EntityBuilder::OnSelect(bool isSelf) {
    if (!isSelf || !isComplete) return false;
    if (!pack || pack->FinalizePrice.empty() || isTentOpenening) {
        DoOnSelect();
    } else {
        AskForFinalizePrice();
    }
    return true;
}

void EntityBuilder::AskForFinalizePrice() {
    UIDialog::ShowWork(*Entity(), pack->FinalizePrice, [own = Ref<EntityBuilder>(this)] {
        if (own) own->PayFinalizePrice();
    });
}

void EntityBuilder::PayFinalizePrice() {
    Payment::PayFor(
        pack->FinalizePrice, StatisticTag::COMPLETE,
        [own = Ref<EntityBuilder>(this)] {
            if (!own || own->isTentOpenening) return false;
            own->DoOnSelect();
            return true;
        },
        ViewGameObject());
}

void EntityBuilder::DoOnSelect() {
    isTentOpenening = true;
    // The building will stand where the tent opens, also if that were in the player's hand.
    GetData<ComponentMapObjectData>()->SetIsDraggable(false);
    Bubbles::Hide(BubbleNode(), workGroup);
    if (OnFinalClick.IsEmpty()) {
        BuiltEntity(false);
    } else {
        OnFinalClick();
    }
}

void EntityBuilder::Build() {
    if (::MapObject* map = MapObject()) map->SetIsClickable(false);
    // The opened tent ends its own way.
    BuiltEntity(true);
}

void EntityBuilder::BuiltEntity(bool leaveObject) {
    jobs->DoCurrentJob();
    const ::EntityData* target = Entity();
    if (!target) {
        Log::Error("Entity with ID " + std::to_string(entityId) + " does not exists. Can't build it");
        Destroy(false, true);
        return;
    }
    if (!pack) {
        pack = target->GetPack(GetPlayer());
        Log::Error("ShopPack for " + target->name +
                   (pack ? " is Null. Fixed." : " is Null. No other pack found"));
    }
    Ref<EntityBase> building = EntityBase::Create(target, ViewObjectPosition(), 0, Controller);
    if (!building) return;
    // Whatever goes wrong now, it is there. With the site left beside it there would soon be two.
    Hooks::Guard("Moving in", building, [&] { MoveIn(*building); });
    if (pack && !isStored && pack->expOnBuild > 0) {
        PlayerItems& items = *Player::Current()->Items;
        items.AddItem(items.Experience()->id(), pack->expOnBuild,
                      building ? building->ViewGameObject() : nullptr, StatisticTag::COMPLETE,
                      ProcessMethod::NoCheck);
    }
    Destroy(false, !leaveObject);
    auto fences = HouseFenceBuilder::Instance();
    if (fences && building) fences->HandOver(ID(), building->ID());
    TellBuilt(building, true);
}

void EntityBuilder::TellBuilt(const Ref<EntityBase>& entity, bool isBuilt) {
    Extensions::Tell(OnBuilt, isBuilt);
    isOutOfStorage = isStored;
    if (entity) Extensions::Tell(OnGlobalBuilt, entity, isBuilt);
}

void EntityBuilder::MoveIn(EntityBase& building) {
    if (packed) building.Deserialize(packed);
    building.OnBuilt();
    auto map = building.GetData<ComponentMapObjectData>();
    if (map) map->SetFlipped(GetData<ComponentMapObjectData>()->IsFlipped(), false);
    building.ViewObjectCreate();
    bool wasWorkedOn = pack && !isStored && pack->time > 0;
    if (wasWorkedOn || !map || !map->mapObject) return;
    map->mapObject->Select();
    map->mapObject->SelectSkipToEnd();
    map->mapObject->Deselect();
}

void EntityBuilder::BuildPath() {
    static constexpr std::array withDoors = {EntityCategory::House, EntityCategory::Factory,
                                             EntityCategory::Farm, EntityCategory::Administration};
    auto path = Path::Instance();
    ::MapObject* map = MapObject();
    if (!path || !map || !Extensions::Contains(withDoors, PlacedData()->Category())) return;
    Bounds ground = map->BoundingBoxCeiled();
    Map::ApplyNavArea(ground, map, false);
    Vector3 entrance = ViewObjectPosition();
    auto* settings = PlacedData()->GetSettings<ComponentMapObjectSettings>();
    if (settings && settings->SpecifyEntrance) {
        entrance = ComponentMapObjectData::EntrancePosition(entrance, settings->PreEntrancePosition,
                                                            map->IsFlipped());
    }
    StartRoutine(Map::instance(), path->BuildPathForHouse(Map::GetNodes(ground), entrance));
}

// ---- Saves ----

JsonObject EntityBuilder::Serialize() {
    if (!isSet || !Entity()) return JsonObject(nullptr);
    JsonObject record = EntityBase::Serialize();
    record.Set("sId", EntityDataActual()->id);
    record.Set("bld", entityId);
    if (isTentOpenening) record.Set("fin", true);
    if (packed) record.Set("pack", packed);
    return record;
}

void EntityBuilder::Deserialize(const JsonObject& record) {
    EntityBase::Deserialize(record);
    entityId = JSONHelper::Get(record, "bld", 0);
    isTentOpenening = JSONHelper::Get(record, "fin", false);
    packed = JSONHelper::Get<JsonObject>(record, "pack");
    if (!Entity()) {
        EntityDatabase::Rows houses = EntityDatabase::instance()->GetByCategory(EntityCategory::House);
        if (!houses.empty()) entityId = houses.front()->id;
    }
    isSet = true;
    if (const ::EntityData* target = Entity()) ApplyEntity(target);
    SetComplete(!jobs->GotJob());
}

// The pack depends on how many of its kind stand in the town, all of whom have been read by now. It doesn't
// count itself, as when it was bought.
void EntityBuilder::AfterDeserialize(const JsonObject& record) {
    EntityBase::AfterDeserialize(record);
    const ::EntityData* target = Entity();
    if (!target) return;
    int others = int(Controller->GetEntities(target).size()) - 1;
    pack = target->GetPack(GetPlayer()->level(), others, GetPlayer()->Population->population());
}
