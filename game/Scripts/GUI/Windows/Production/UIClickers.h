#pragma once

#include "game/Scripts/GUI/Windows/Production/UIProduceInterface.h"

// Producers that are fed. What the only recipe needs shows with how much of it the player has.
class UIClickers : public UIProduceInterface {
protected:
    void InitReciept(const Recipes& recipes) override;
};
