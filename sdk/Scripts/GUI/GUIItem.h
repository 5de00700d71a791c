#pragma once

#include "engine/base/Color.h"
#include "engine/scene/Component.h"

// A cell of a list.
class GUIItem : public Component {
public:
    static constexpr Color GoodColor{112 / 255.0f, 222 / 255.0f, 58 / 255.0f};
    static constexpr Color BadColor{255 / 255.0f, 42 / 255.0f, 0};
    static constexpr Color WarningColor{255 / 255.0f, 255 / 255.0f, 39 / 255.0f};
    static constexpr Color DarkOutlineColor{76 / 255.0f, 57 / 255.0f, 44 / 255.0f};
    static constexpr Color LightOutlineColor = DarkOutlineColor;

    // -1 until a list places it.
    int index = -1;
};
