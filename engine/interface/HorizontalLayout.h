#pragma once

#include "engine/interface/LineLayout.h"

class HorizontalLayout : public LineLayout {
public:
    HorizontalLayout() : LineLayout(false) {}
};
