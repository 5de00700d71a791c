#pragma once

#include <string>

#include "engine/base/Object.h"

// Authored data that lives as long as the program and is found by its name: database rows, settings,
// materials.
class DataAsset : public Object {
public:
    std::string name;

    std::string DisplayName() const override { return name; }
    // Content may have one of its class.
    virtual bool IsOnlyOne() const { return false; }
    // Once all assets have been read, so links to others may be followed. Overriders call their base first.
    virtual void AfterLoad() {}
};
