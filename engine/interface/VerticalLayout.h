#pragma once

#include "engine/interface/LineLayout.h"

class VerticalLayout : public LineLayout {
public:
    VerticalLayout() : LineLayout(true) {}
};
