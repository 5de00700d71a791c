#pragma once

#include "engine/scene/Component.h"

class Player;

// Holds the online services. They are woken when the profile has been read for the first time.
class PluginManager : public Component {
public:
    void OnWake() override;

private:
    void OnAfterLoaded(Player* player, bool first);
    void SetChildrenActive(bool areActive);
};
