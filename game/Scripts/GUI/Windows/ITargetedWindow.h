#pragma once

#include <vector>

class EntityBase;

// A window that is open for certain entities.
class ITargetedWindow {
public:
    virtual ~ITargetedWindow() = default;
    virtual std::vector<EntityBase*> GetTargets() const = 0;
};
