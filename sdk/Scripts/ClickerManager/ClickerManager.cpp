#include "sdk/Scripts/ClickerManager/ClickerManager.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/content/Content.h"
#include "engine/scene/Pool.h"
#include "engine/scene/Scene.h"
#include "engine/world/BoxCollider.h"
#include "game/Scripts/Drops/ToolsDropper.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/ClickerManager/ClickerArea.h"
#include "sdk/Scripts/ClickerManager/ClickerObject.h"
#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"
#include "sdk/Scripts/ClickerManager/EntityGroup.h"
#include "sdk/Scripts/ClickerManager/PrefabGroup.h"
#include "sdk/Scripts/Entities/Behaviours/EntityClicker.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

Ref<ClickerManager> ClickerManager::Instance() {
    if (!instance.Get()) instance.TakeLatest(Scenes::FindComponent<ClickerManager>(true));
    return instance;
}

void ClickerManager::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("DefaultObject", DefaultObject);
}

void ClickerManager::OnWake() {
    instance.TakeLatest(this);
    groups = Content::All<EntityGroup>();
    temps = Content::All<PrefabGroup>();
    for (ClickerGroup* group : AllGroups()) {
        group->Usages = 0;
        group->RefreshTables();
    }
    for (std::size_t i = groups.size(); i-- > 0;) {
        for (const EntityData* row : groups[i]->Clickers) groupLinks[row] = groups[i];
    }
    for (ClickerArea* area : GetObject()->GetComponentsInChildren<ClickerArea>(true))
        areas.emplace_back(area);
    Player::OnBeforeLoad.Add(this, &ClickerManager::DoClear);
    ZQQuestManager::OnQuestBegin.Add(this, &ClickerManager::TryLaunch);
}

void ClickerManager::Start() {
    Pool* pool = Pools::Get("clickers");
    for (const PrefabGroup* group : temps) {
        for (const ClickerObjectInfo& kind : group->Clickers) {
            if (kind.Object) pool->Preload(kind.Object, 2);
        }
    }
    FindProducers();
}

void ClickerManager::DoClear(Player*, bool) {
    for (ClickerGroup* group : AllGroups()) group->Usages = 0;
    for (const Ref<ClickerArea>& area : areas) area->Clear();
}

std::vector<ClickerGroup*> ClickerManager::AllGroups() const {
    std::vector<ClickerGroup*> all(temps.begin(), temps.end());
    all.insert(all.end(), groups.begin(), groups.end());
    return all;
}

// ---- Lookups ----

EntityGroup* ClickerManager::FindGroup(const EntityData* row) const {
    return Extensions::GetOrDefault(groupLinks, row);
}

ClickerGroup* ClickerManager::FindGroup(int groupIndex) const {
    for (ClickerGroup* group : AllGroups()) {
        if (group->Index() == groupIndex) return group;
    }
    return nullptr;
}

int ClickerManager::GetMaxCount(const EntityData* row) const {
    const EntityGroup* group = FindGroup(row);
    return group ? group->MaxCount : 0;
}

std::vector<ClickerArea*> ClickerManager::AreasOf(const PrefabGroup* group) const {
    std::vector<ClickerArea*> serving;
    for (const Ref<ClickerArea>& area : areas) {
        if (area && area->Serves(group)) serving.push_back(area);
    }
    return serving;
}

std::vector<ClickerArea*> ClickerManager::GetSpawner(int groupIndex) const {
    const auto* group = FindGroup<PrefabGroup>(groupIndex);
    return group ? AreasOf(group) : std::vector<ClickerArea*>();
}

std::vector<EntityClicker*> ClickerManager::GetGroupEntities(const EntityGroup* group) const {
    std::vector<EntityClicker*> found;
    if (!group) return found;
    for (const EntityData* row : group->Clickers) {
        for (EntityClicker* clicker : Player::Current()->Entities->GetEntities<EntityClicker>(row))
            found.push_back(clicker);
    }
    return found;
}

std::vector<ClickerObject*> ClickerManager::GetGroupEntities(const PrefabGroup* group) const {
    std::vector<ClickerObject*> found;
    for (const Ref<ClickerObject>& object : ClickerObject::Existing) {
        if (object && object->Group == group) found.push_back(object);
    }
    return found;
}

std::vector<EntityClicker*> ClickerManager::GetGroupEntities(const EntityData* row) const {
    return GetGroupEntities(FindGroup(row));
}

std::vector<SceneObject*> ClickerManager::GetGroupEntities(const ItemData* item, bool readyOnly) const {
    return item ? GetGroupEntities(GetProducer(item->id), readyOnly) : std::vector<SceneObject*>();
}

std::vector<SceneObject*> ClickerManager::GetGroupEntities(const std::vector<int>& groupIndexes,
                                                           bool readyOnly) const {
    std::vector<SceneObject*> views;
    for (int groupIndex : groupIndexes) {
        std::vector<SceneObject*> more = GetGroupEntities(groupIndex, readyOnly);
        views.insert(views.end(), more.begin(), more.end());
    }
    return views;
}

std::vector<SceneObject*> ClickerManager::GetGroupEntities(int groupIndex, bool readyOnly) const {
    std::vector<SceneObject*> views;
    if (const auto* group = FindGroup<EntityGroup>(groupIndex)) {
        for (EntityClicker* clicker : GetGroupEntities(group)) {
            if (clicker->ViewObject && (clicker->IsActive() || !readyOnly))
                views.push_back(clicker->ViewGameObject());
        }
    }
    if (const auto* group = FindGroup<PrefabGroup>(groupIndex)) {
        for (ClickerObject* object : GetGroupEntities(group)) {
            if (IsReachable(object)) views.push_back(object->GetObject());
        }
    }
    return views;
}

// ---- Where items come from ----

std::vector<int> ClickerManager::GetProducer(int itemId) const {
    if (Extensions::IsInRange(producers, itemId)) return producers[std::size_t(itemId)];
    return FindProducer(ItemDatabase::instance()->Item(itemId));
}

std::vector<int> ClickerManager::FindProducer(const ItemData* item) const {
    std::vector<int> found;
    if (!item) return found;
    const std::vector<std::string>& keys = ToolsDropper::GetDropperKeys(item);
    auto gives = [&keys](const ClickerGroup* group) {
        return Extensions::Contains(keys, std::to_string(group->Index()));
    };
    for (const EntityGroup* group : groups) {
        if (gives(group)) found.push_back(group->Index());
    }
    for (const PrefabGroup* group : temps) {
        if (gives(group)) found.push_back(group->Index());
    }
    return found;
}

void ClickerManager::FindProducers() {
    const ItemDatabase& items = *ItemDatabase::instance();
    producers.clear();
    for (int id = 0; id <= items.maxID(); ++id) producers.push_back(FindProducer(items.Item(id)));
}

// ---- Taps ----

bool ClickerManager::DoClick(EntityClicker* clicker) {
    EntityGroup* group = FindGroup(clicker->EntityData());
    if (!group) {
        WarnOfStray(clicker->EntityData());
        return false;
    }
    if (!Extensions::Execute(OnClicked, group, Clicked{clicker, nullptr}, clicker->ViewGameObject(),
                             Extensions::FuncMode::All, true)) {
        return false;
    }
    Deactivate(group);
    Player::Current()->Clickers->AddClick(group);
    Activate(group, clicker);
    Extensions::Tell(OnUsed, group);
    return true;
}

bool ClickerManager::DoClick(ClickerObject* clicker) {
    PrefabGroup* group = clicker->Group;
    if (!group) return false;
    if (!IsReachable(clicker)) {
        // The land answers, which may be for sale.
        GameCamera::OnEmptyClick();
        return false;
    }
    if (!Extensions::Execute(OnClicked, group, Clicked{nullptr, clicker->Info}, clicker->GetObject(),
                             Extensions::FuncMode::All, true)) {
        return false;
    }
    Deactivate(group);
    if (clicker->Area) clicker->Area->Deactivate(clicker);
    Player::Current()->Clickers->AddClick(group);
    StartRoutine(this, ActivateLater(group));
    Extensions::Tell(OnUsed, group);
    return true;
}

bool ClickerManager::IsReachable(const ClickerObject* clicker) {
    if (!clicker->Group->NeedUnlockArea) return true;
    const Vector3& size = clicker->cldr->size;
    Map::Nodes nodes = Map::GetNodes({Map::SnapToNavGrid(clicker->GetObject()->Position(), size), size});
    return nodes.empty() || AreaManager::GetUnlocked(nodes.front()->area);
}

Routine ClickerManager::ActivateLater(PrefabGroup* group) {
    co_await Seconds(Random::Range(5.0f, 10.0f));
    ActivateOne(group);
}

void ClickerManager::Deactivate(ClickerGroup* group) {
    if (group) group->Usages = std::max(group->Usages - 1, 0);
}

// ---- Showing clickers ----

void ClickerManager::Activate() {
    for (EntityGroup* group : groups) Activate(group);
    for (PrefabGroup* group : temps) Activate(group);
}

void ClickerManager::Activate(EntityGroup* group, EntityClicker* except) {
    if (!CheckConditions(group)) return;
    int count = group->AvailableCount();
    if (count <= 0) return;
    std::vector<EntityClicker*> candidates = GetGroupEntities(group);
    std::erase_if(candidates, [except](const EntityClicker* clicker) {
        return clicker == except || clicker->IsActive() || !clicker->IsAvailable;
    });
    candidates = Extensions::GetRandomOrder(candidates);
    if (candidates.size() > std::size_t(count)) candidates.resize(std::size_t(count));
    for (EntityClicker* clicker : candidates) {
        clicker->SetIsActive(true);
        ++group->Usages;
    }
}

void ClickerManager::Activate(PrefabGroup* group) {
    if (!CheckConditions(group)) return;
    for (ClickerArea* area : Extensions::GetRandomOrder(AreasOf(group))) area->Activate(false);
}

void ClickerManager::Activate(const EntityData* row, EntityClicker* except) {
    if (EntityGroup* group = FindGroup(row)) {
        Activate(group, except);
    } else {
        WarnOfStray(row);
    }
}

void ClickerManager::WarnOfStray(const EntityData* row) {
    Log::Warning("Clicker " + row->name + " is not in any groups!");
}

void ClickerManager::Activate(EntityClicker* clicker) {
    Activate(clicker->EntityData(), clicker);
}

void ClickerManager::ActivateAuto(ClickerGroup* group) {
    if (auto* entities = dynamic_cast<EntityGroup*>(group)) Activate(entities);
    if (auto* objects = dynamic_cast<PrefabGroup*>(group)) Activate(objects);
}

void ClickerManager::ActivateOne(PrefabGroup* group) {
    if (!CheckConditions(group)) return;
    if (ClickerArea* area = Extensions::GetRandom(AreasOf(group))) area->Activate(true);
}

bool ClickerManager::CheckConditions(ClickerGroup* group) {
    const Player& player = *Player::Current();
    if (player.level() < group->UnlockLevel) return false;
    if (!group->QuestRequired || player.Quests->IsPlayingOrComplete(group->QuestRequired)) return true;
    Extensions::AddOnce(subscribed, group);
    return false;
}

void ClickerManager::TryLaunch(QuestActionsOrder*) {
    for (std::size_t i = subscribed.size(); i-- > 0;) {
        ClickerGroup* group = subscribed[i];
        if (!CheckConditions(group)) continue;
        subscribed.erase(subscribed.begin() + std::ptrdiff_t(i));
        ActivateAuto(group);
    }
}

Routine ClickerManager::ShowAppearTimer(PrefabGroup* group) {
    if (!group) co_return;
    double next = Player::Current()->Clickers->GetNextTimeAppear(group);
    if (next < Time::Now()) co_return;
    auto text = [next] {
        // The message may stay longer than that.
        float left = std::max(0.0f, float(next - Time::Now()));
        return Language::Get("clickers_not_found", {Clocks::SecToTime(left)});
    };
    Ref<SoaringText> message = SoaringText::instance();
    message->Init(text());
    co_await NextFrame();
    while (message->IsActive()) {
        message->UpdateText(text());
        co_await NextFrame();
    }
}
