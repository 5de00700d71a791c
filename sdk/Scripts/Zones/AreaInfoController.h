#pragma once

#include "engine/scene/Component.h"
#include "sdk/Scripts/Items/Item.h"

class Area;

// The terms on which the player gets an area of the map.
class AreaInfoController : public Component {
public:
    // A refusal tells the player why.
    virtual bool GetAreaUnlockable(const Area* area) = 0;
    // Each is given what the area itself says.
    virtual ItemList GetAreaPrice(const Area* area, const ItemList& own) = 0;
    virtual ItemList GetAreaReward(const Area* area, const ItemList& own) = 0;
    virtual int GetAreaUnlockTime(const Area* area, int own) = 0;

protected:
    static bool HasLevel(int level, const std::string& message);
    static bool HasPeople(int population);
};
