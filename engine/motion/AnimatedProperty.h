#pragma once

#include <string_view>

#include "engine/base/Ref.h"

class SceneObject;
struct FieldType;

struct PropertyValue {
    float numbers[4] = {0, 0, 0, 0};
    // For pictures and other assets.
    Object* link = nullptr;
};

// One thing of a scene object that motion reads and writes, found by name: "position", "rotation" (degrees)
// and "scale" beside its parent, "active", or an authored field of one of its components, such as "color",
// "sprite" or, to say which component is meant, "SpriteRenderer.sortingOrder". "alpha" is also found as the
// last part of a colour.
class AnimatedProperty {
public:
    AnimatedProperty() = default;
    AnimatedProperty(SceneObject* object, std::string_view name);

    // False when the object has no such property, and once it is gone.
    explicit operator bool() const { return kind != Kind::None && owner; }
    bool operator==(const AnimatedProperty& other) const {
        return owner == other.owner && kind == other.kind && field == other.field;
    }

    PropertyValue Read() const;
    void Write(const PropertyValue& value) const;
    PropertyValue Blend(const PropertyValue& from, const PropertyValue& to, float share) const;
    // Has nothing between two values.
    bool IsStepped() const;

private:
    enum class Kind { None, Position, Rotation, Scale, Active, Field };

    bool FindField(SceneObject* object, std::string_view className, std::string_view name);

    Kind kind = Kind::None;
    Ref<Object> owner;
    void* field = nullptr;
    const FieldType* type = nullptr;
};
