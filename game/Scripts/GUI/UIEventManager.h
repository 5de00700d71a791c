#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Event.h"

class EntityBase;
class Player;

// Where menus, recipe lists, producers, order decks and units tell each other about drags and orders. It also
// knows who hides the main interface.
class UIEventManager {
public:
    static Event<std::uint8_t> onMobMenuDragStart;
    static Event<> onMobMenuDragEnd;
    // The index of the animal whose feeding is complete.
    static Event<int> onUnitOrderComplete;
    static Event<int> onReciepeDragStart;
    // The item, and whether the drag was cancelled.
    static Event<int, bool> onReciepeDragEnd;
    static Event<int, bool> onAfterReciepeDragEnd;
    static Event<EntityBase*> OnProducerDragStart;
    static Event<bool> OnUIVisibilityChanged;

    static void InitStatics();
    static bool IsUIHidden() { return !uiBlockers.empty(); }
    // Without an object the game camera hides it. An object that hides it twice shows it again with one call.
    static void SetUIHidden(bool isHidden, const Object* object = nullptr);

private:
    static void OnPlayerLoaded(Player* player, bool firstLoad);

    // Handles, since an object that died still blocks until someone shows the interface in its name.
    static std::vector<ObjectHandle> uiBlockers;
};
