#pragma once

// What answers a tap on the map.
class IClickable {
public:
    virtual ~IClickable() = default;
    virtual void OnTap() = 0;
};

// What answers a press of a second.
class IClickChargeable {
public:
    virtual ~IClickChargeable() = default;
    virtual void OnLongPress() = 0;
};
