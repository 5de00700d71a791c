#include "engine/motion/AnimatedProperty.h"

#include <cmath>
#include <cstring>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

namespace {

bool IsNamed(const ClassInfo& info, std::string_view name) {
    for (const ClassInfo* current = &info; current; current = current->base) {
        if (current->name == name) return true;
    }
    return false;
}

void Set(PropertyValue& value, const Vector3& vector) {
    value.numbers[0] = vector.x;
    value.numbers[1] = vector.y;
    value.numbers[2] = vector.z;
}

Vector3 ToVector(const PropertyValue& value) {
    return {value.numbers[0], value.numbers[1], value.numbers[2]};
}

}  // namespace

AnimatedProperty::AnimatedProperty(SceneObject* object, std::string_view name) : owner(object) {
    if (!object) return;
    if (name == "position") {
        kind = Kind::Position;
    } else if (name == "rotation") {
        kind = Kind::Rotation;
    } else if (name == "scale") {
        kind = Kind::Scale;
    } else if (name == "active") {
        kind = Kind::Active;
    } else {
        std::size_t dot = name.find('.');
        std::string_view className = dot == std::string_view::npos ? "" : name.substr(0, dot);
        if (!className.empty()) name.remove_prefix(dot + 1);
        if (!FindField(object, className, name) && name == "alpha" && FindField(object, className, "color")) {
            field = static_cast<float*>(field) + 3;
            type = &FieldTypeOf<float>();
        }
    }
}

bool AnimatedProperty::FindField(SceneObject* object, std::string_view className, std::string_view name) {
    for (const Ref<Component>& component : object->Components()) {
        if (!className.empty() && !IsNamed(component->GetClass(), className)) continue;
        for (const FieldEntry& entry : CollectFields(*component)) {
            if (entry.name != name) continue;
            FieldKind found = entry.type->kind;
            if (found == FieldKind::Text || found == FieldKind::List || found == FieldKind::Record) continue;
            kind = Kind::Field;
            owner = component.Get();
            field = entry.field;
            type = entry.type;
            return true;
        }
    }
    return false;
}

PropertyValue AnimatedProperty::Read() const {
    PropertyValue value;
    if (!owner) return value;
    auto* object = static_cast<SceneObject*>(owner.Get());
    switch (kind) {
        case Kind::None:
            break;
        case Kind::Position:
            Set(value, object->LocalPosition());
            break;
        case Kind::Rotation:
            Set(value, object->LocalRotation().EulerAngles());
            break;
        case Kind::Scale:
            Set(value, object->LocalScale());
            break;
        case Kind::Active:
            value.numbers[0] = object->IsActive();
            break;
        case Kind::Field:
            if (type->kind == FieldKind::Boolean) {
                value.numbers[0] = *static_cast<const bool*>(field);
            } else if (type->kind == FieldKind::Integer || type->kind == FieldKind::Enumeration) {
                value.numbers[0] = float(ReadWhole(field, *type));
            } else if (type->kind == FieldKind::Real) {
                value.numbers[0] = type->bytes == 4 ? *static_cast<const float*>(field)
                                                    : float(*static_cast<const double*>(field));
            } else if (type->kind == FieldKind::Vector) {
                std::memcpy(value.numbers, field, std::size_t(type->floats) * sizeof(float));
            } else {
                value.link = type->getLink(field);
            }
            break;
    }
    return value;
}

void AnimatedProperty::Write(const PropertyValue& value) const {
    if (!owner) return;
    auto* object = static_cast<SceneObject*>(owner.Get());
    switch (kind) {
        case Kind::None:
            break;
        case Kind::Position:
            object->SetLocalPosition(ToVector(value));
            break;
        case Kind::Rotation:
            object->SetLocalRotation(Quaternion::Euler(ToVector(value)));
            break;
        case Kind::Scale:
            object->SetLocalScale(ToVector(value));
            break;
        case Kind::Active:
            object->SetActive(value.numbers[0] >= 0.5f);
            break;
        case Kind::Field:
            if (type->kind == FieldKind::Boolean) {
                *static_cast<bool*>(field) = value.numbers[0] >= 0.5f;
            } else if (type->kind == FieldKind::Integer || type->kind == FieldKind::Enumeration) {
                WriteWhole(field, *type, std::llround(value.numbers[0]));
            } else if (type->kind == FieldKind::Real) {
                if (type->bytes == 4) {
                    *static_cast<float*>(field) = value.numbers[0];
                } else {
                    *static_cast<double*>(field) = value.numbers[0];
                }
            } else if (type->kind == FieldKind::Vector) {
                std::memcpy(field, value.numbers, std::size_t(type->floats) * sizeof(float));
            } else {
                type->setLink(field, value.link);
            }
            break;
    }
}

PropertyValue AnimatedProperty::Blend(const PropertyValue& from, const PropertyValue& to, float share) const {
    if (share >= 1 || IsStepped()) return to;
    PropertyValue value;
    if (kind == Kind::Rotation) {
        Set(value,
            Quaternion::Slerp(Quaternion::Euler(ToVector(from)), Quaternion::Euler(ToVector(to)), share)
                .EulerAngles());
        return value;
    }
    for (int i = 0; i < 4; ++i) value.numbers[i] = Maths::Lerp(from.numbers[i], to.numbers[i], share);
    return value;
}

bool AnimatedProperty::IsStepped() const {
    if (kind == Kind::Active) return true;
    return kind == Kind::Field && (type->kind == FieldKind::Boolean || type->kind == FieldKind::Enumeration ||
                                   type->kind == FieldKind::Link);
}
