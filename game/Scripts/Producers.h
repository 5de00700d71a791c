#pragma once

#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Flags.h"
#include "engine/base/Ref.h"
#include "sdk/Scripts/Items/Item.h"

class EntityData;
class SceneObject;

// Where the current player gets an item from.
namespace Extensions {

// Flags. SpawnZone and Clearable select nothing of their own.
enum class ProducerType {
    Entity = 1,
    Clicker = 2,
    SpawnZone = 4,
    RandomSources = 4,
    NPC = 8,
    Achievement = 32,
    Clearable = 64,
    Port = 128,
    Everything = 175
};

struct Producer {
    // What to show; a visitor may have no view.
    Ref<SceneObject> Object;
    ProducerType Type;
};

std::vector<Producer> GetProducers(const ItemData* item, ProducerType resultTypes = ProducerType::Everything);
// The entity types that make the item, then those that can drop it.
std::vector<const EntityData*> GetProducerTypes(const ItemData* item);
// To the middle of the view. Who is indoors is left out.
SceneObject* FindNearestProducer(const ItemData* item, ProducerType resultTypes = ProducerType::Everything);
// Leads the player there, or else to the shop.
void ShowProducerDefault(const ItemData* item, ProducerType resultTypes = ProducerType::Everything);

inline std::vector<Producer> GetProducers(const SharedItem& item,
                                          ProducerType types = ProducerType::Everything) {
    return GetProducers(item ? item->Data() : nullptr, types);
}
inline std::vector<const EntityData*> GetProducerTypes(const SharedItem& item) {
    return GetProducerTypes(item ? item->Data() : nullptr);
}
inline void ShowProducerDefault(const SharedItem& item, ProducerType types = ProducerType::Everything) {
    if (item) ShowProducerDefault(item->Data(), types);
}

}  // namespace Extensions
template <>
inline constexpr bool isFlags<Extensions::ProducerType> = true;
template <>
inline constexpr auto enumMembers<Extensions::ProducerType> =
    Members<Extensions::ProducerType>({{"Entity", 1},
                                       {"Clicker", 2},
                                       {"SpawnZone", 4},
                                       {"NPC", 8},
                                       {"Achievement", 32},
                                       {"Clearable", 64},
                                       {"Port", 128},
                                       {"Everything", 175}});
