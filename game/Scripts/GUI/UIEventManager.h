#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"

class EntityBase;
class Player;

// Where menus, recipe lists, producers, order decks and units tell each other about drags and orders. It also
// knows who hides the main interface.
class UIEventManager {
public:
    inline static Static<Event<std::uint8_t>> onMobMenuDragStart;
    inline static Static<Event<>> onMobMenuDragEnd;
    // The index of the animal whose feeding is complete.
    inline static Static<Event<int>> onUnitOrderComplete;
    inline static Static<Event<int>> onReciepeDragStart;
    // The item, and whether the drag was cancelled.
    inline static Static<Event<int, bool>> onReciepeDragEnd;
    inline static Static<Event<int, bool>> onAfterReciepeDragEnd;
    inline static Static<Event<EntityBase*>> OnProducerDragStart;
    inline static Static<Event<bool>> OnUIVisibilityChanged;

    static void InitStatics();
    static bool IsUIHidden() { return !uiBlockers.empty(); }
    // Without an object the game camera hides it. An object that hides it twice shows it again with one call.
    static void SetUIHidden(bool isHidden, const Object* object = nullptr);

private:
    static void OnPlayerLoaded(Player* player, bool firstLoad);

    // Handles, since an object that died still blocks until someone shows the interface in its name.
    inline static Static<std::vector<ObjectHandle>> uiBlockers;
};
