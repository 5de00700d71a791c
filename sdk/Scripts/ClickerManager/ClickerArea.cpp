#include "sdk/Scripts/ClickerManager/ClickerArea.h"

#include "engine/base/Fields.h"
#include "engine/scene/Pool.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/ClickerManager/ClickerObject.h"
#include "sdk/Scripts/ClickerManager/PrefabGroup.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"
#include "sdk/Scripts/Zones/AreaManager.h"

namespace {

Seconds Pause() {
    return Seconds(Random::Range(0.5f, 2.0f));
}

}  // namespace

void ClickerArea::ClickerGroup::Fields(FieldVisitor& fields) {
    fields("Group", Group)("center", center)("size", size)("DisabledArea", DisabledArea);
}

std::optional<Bounds> ClickerArea::ClickerGroup::GetCollider() const {
    if (size != Vector3()) return Bounds(center, size);
    auto map = AreaManager::instance();
    if (!map) return std::nullopt;
    std::vector<Ref<Area>> open = map->AreasUnlocked;
    std::erase_if(open, [this](const Ref<Area>& area) {
        return area->Mode == Area::AreaMode::Frozen || area->Index() == DisabledArea;
    });
    if (open.empty()) return std::nullopt;
    return Extensions::GetRandom(open)->ZoneBorder();
}

void ClickerArea::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("index", index)("MaxCount", MaxCount)("Groups", Groups);
}

int ClickerArea::Index() {
    if (index == -1) {
        if (auto manager = ClickerManager::Instance()) index = manager->GetNextId();
    }
    return index;
}

bool ClickerArea::Serves(const PrefabGroup* group) const {
    return Extensions::Contains(Groups,
                                [group](const ClickerGroup& served) { return served.Group == group; });
}

void ClickerArea::Activate(bool onlyOne) {
    if (info.empty()) {
        for (const ClickerGroup& group : Groups) {
            if (!group.Group) continue;
            for (const ClickerObjectInfo& kind : group.Group->Clickers) info.push_back({&group, &kind});
        }
    }
    int free = MaxCount - Count();
    if (info.empty() || free <= 0) return;
    if (free == 1 || onlyOne) {
        Activate(Extensions::GetRandom(info));
        return;
    }
    activationRoutine.Stop();
    Extensions::Shuffle(info);
    activationRoutine = StartRoutine(this, Fill());
}

// Goes on until the area is full: taps that come back need no new call.
Routine ClickerArea::Fill() {
    co_await Pause();
    for (std::size_t next = 0; Count() < MaxCount; next = (next + 1) % info.size()) {
        Activate(info[next]);
        co_await Pause();
    }
}

void ClickerArea::Activate(const ParsedInfo& entry) {
    PrefabGroup* group = entry.Group->Group;
    auto manager = ClickerManager::Instance();
    if (!manager->CheckConditions(group) || group->AvailableCount() <= 0) return;
    std::optional<Bounds> box = entry.Group->GetCollider();
    SceneObject* original = entry.Info->Object;
    if (!original || !original->GetComponent<ClickerObject>()) original = manager->DefaultObject;
    if (!box || !original) return;

    SceneObject* object = Pools::Get("clickers")->Spawn(original, GetObject());
    // Away from the others, unless there is no room.
    Vector3 place;
    for (int attempt = 0; attempt < 5; ++attempt) {
        place = Map::FindOpenGround(Extensions::GetRandomPoint(*box, false));
        bool isFree = !Extensions::Contains(objects, [&place](const Ref<ClickerObject>& other) {
            return (other->GetObject()->Position() - place).SquaredLength() <= 1;
        });
        if (isFree) break;
    }
    object->SetPosition(place);
    auto clicker = object->GetComponent<ClickerObject>();
    clicker->Init(group, entry.Info, this, *box);
    ++group->Usages;
    objects.emplace_back(clicker);
}

void ClickerArea::Deactivate(ClickerObject* object) {
    std::erase(objects, object);
}

void ClickerArea::Clear() {
    for (std::size_t i = objects.size(); i-- > 0;) {
        if (objects[i]) objects[i]->Despawn();
    }
    objects.clear();
}
