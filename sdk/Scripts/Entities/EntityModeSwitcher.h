#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

class FieldVisitor;

// Shows one of several sets of parts of a model and hides the others.
class EntityModeSwitcher : public Component {
public:
    struct ObjectArray {
        // For whoever authors it.
        std::string Name;
        std::vector<Ref<SceneObject>> Objects;
        void Fields(FieldVisitor& fields);
    };
    std::vector<ObjectArray> ModeObjects;

    void Fields(FieldVisitor& fields) override;
    int Mode() const { return mode; }
    // The same mode again changes nothing.
    void SetMode(int value);
    // For those who have changed what a mode shows.
    void Refresh();

private:
    int mode = 0;
};
