/*
 * Turns a tree of scene objects into indented text, one key with an optional value to a line and
 * four spaces to a level. WriteObject walks the tree and passes components to WriteComponent,
 * which compares each field's lines with those of a newly made component and keeps the ones that
 * differ. Output gathers in the shared text at the shared depth, and LinesOf borrows that buffer
 * to render one field by itself. The holder has to be set before fields are rendered, because
 * links are written relative to it.
 */
#include "engine/content/ContentWriter.h"

#include <stdexcept>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/content/DataAsset.h"
#include "engine/scene/SceneObject.h"

namespace {

// Escapes keep the value on one line and its end recognizable: a"b becomes "a\"b", and a line
// break becomes a backslash and an n.
std::string Quoted(std::string_view text) {
    std::string quoted = "\"";
    for (char c : text) {
        if (c == '"' || c == '\\') quoted += '\\';
        quoted += c == '\n' ? "\\n" : std::string(1, c);
    }
    return quoted + '"';
}

std::string FloatsText(const float* floats, int count) {
    std::string text;
    for (int i = 0; i < count; ++i) text += (i > 0 ? " " : "") + FormatNumber(floats[i]);
    return text;
}

std::string TextOf(const Vector3& value) {
    // Reads y and z through the address of x, so the three floats must lie next to each other in
    // Vector3.
    return FloatsText(&value.x, 3);
}

// An exact match wins, so a named combination stays one name. Otherwise the members whose bits are
// all set are joined: with A = 1 and B = 2, a value of 3 without a name gives A|B. A member of
// value 0 is passed over, since its test would hold for any value.
std::string MembersText(std::int64_t value, const EnumType& type) {
    if (std::string_view name = type.NameOf(value); !name.empty()) return std::string(name);
    std::vector<std::string> names;
    for (const EnumMember& member : type.members) {
        if (member.value != 0 && (value & member.value) == member.value) names.emplace_back(member.name);
    }
    return Text::Join(names, "|");
}

// With fields as they are before anybody has authored them.
struct NewComponent {
    explicit NewComponent(const ClassInfo& info) : component(place->AddComponent(info)) {}
    ~NewComponent() { DestroyNow(place); }

    // Must stay declared before the component: members are initialized in this order, and the
    // component is added to this object.
    SceneObject* place = Create<SceneObject>();
    Component* component;
};

}  // namespace

std::string ContentWriter::WriteTemplate(const SceneObject& tree, std::string_view name) {
    ContentWriter writer(tree);
    writer.WriteLine("template", name);
    writer.WriteObject(tree);
    return writer.text;
}

// An empty value leaves the key alone on its line. An empty text field still shows, because Quoted
// has made it two quotation marks by then.
void ContentWriter::WriteLine(std::string_view key, std::string_view value) {
    text.append(std::size_t(depth) * 4, ' ').append(key);
    if (!value.empty()) text.append(" ").append(value);
    text += '\n';
}

void ContentWriter::WriteObject(const SceneObject& object) {
    ++depth;
    // The root's own placement is left out; it is told from the others by address.
    if (&object != &root) {
        if (!(object.LocalPosition() == Vector3())) WriteLine("position", TextOf(object.LocalPosition()));
        if (!(object.LocalRotation() == Quaternion()))
            WriteLine("rotation", TextOf(object.LocalRotation().EulerAngles()));
        if (!(object.LocalScale() == Vector3::One())) WriteLine("scale", TextOf(object.LocalScale()));
    }
    if (!object.tag.empty()) WriteLine("tag", Quoted(object.tag));
    if (object.layer != 0) WriteLine("layer", std::to_string(object.layer));
    if (!object.IsActive()) WriteLine("active", "no");
    for (const Ref<Component>& component : object.Components()) WriteComponent(*component);
    for (const Ref<SceneObject>& child : object.Children()) {
        // The child's heading stands at this object's inner depth, and WriteObject then puts what
        // belongs to the child one level deeper.
        WriteLine("object", Quoted(child->name));
        WriteObject(*child);
    }
    --depth;
}

void ContentWriter::WriteComponent(Component& component) {
    holder = &component;
    WriteLine("component", component.GetClass().name);
    ++depth;
    if (!component.IsEnabled()) WriteLine("enabled", "no");
    // Has to live until the loop is done, as the usual fields are read out of it.
    NewComponent fresh(component.GetClass());
    std::vector<FieldEntry> usual = CollectFields(*fresh.component);
    std::vector<FieldEntry> fields = CollectFields(component);
    for (std::size_t i = 0; i < fields.size(); ++i) {
        std::string lines = LinesOf(fields[i]);
        // Compared as text, so two values that print alike count as unchanged. The shared index
        // relies on both components, being of one class, listing the same fields in the same
        // order.
        if (lines != LinesOf(usual[i])) text += lines;
    }
    --depth;
}

// Sets the text written so far aside, writes the field into an empty buffer at the current depth,
// and swaps the two back. The lines therefore come out indented and can be appended as they are.
std::string ContentWriter::LinesOf(const FieldEntry& entry) {
    std::string before = std::exchange(text, "");
    WriteField(entry.name, entry.field, *entry.type);
    return std::exchange(text, before);
}

// What LineOf can put into one value goes beside the key. Anything else gets the key alone, with
// its elements or inner fields one level deeper.
void ContentWriter::WriteField(std::string_view key, void* field, const FieldType& type) {
    if (std::optional<std::string> line = LineOf(field, type)) return WriteLine(key, *line);
    WriteLine(key, "");
    ++depth;
    if (type.kind == FieldKind::List) {
        for (std::size_t i = 0; i < type.count(field); ++i) WriteField("-", type.at(field, i), *type.element);
    } else {
        for (const FieldEntry& entry : CollectFields(type, field)) {
            // Inside a record an empty list leaves no trace. A component's own field does not pass
            // through here, so a list emptied against its usual contents is still written, as a
            // bare key.
            bool isEmpty = entry.type->kind == FieldKind::List && entry.type->count(entry.field) == 0;
            if (!isEmpty) WriteField(entry.name, entry.field, *entry.type);
        }
    }
    --depth;
}

std::optional<std::string> ContentWriter::LineOf(const void* field, const FieldType& type) const {
    switch (type.kind) {
        case FieldKind::Boolean:
            return *static_cast<const bool*>(field) ? "yes" : "no";
        case FieldKind::Integer:
            return std::to_string(ReadWhole(field, type));
        case FieldKind::Real:
            return type.bytes == 4 ? FormatNumber(*static_cast<const float*>(field))
                                   : FormatNumber(*static_cast<const double*>(field));
        case FieldKind::Text:
            return Quoted(*static_cast<const std::string*>(field));
        case FieldKind::Enumeration:
            return MembersText(ReadWhole(field, type), *type.enumeration);
        // Quaternions share this kind with vectors and are recognized by the address of their type
        // description.
        case FieldKind::Vector:
            // Rotations are written as angles in degrees.
            return &type == &FieldTypeOf<Quaternion>()
                       ? TextOf(static_cast<const Quaternion*>(field)->EulerAngles())
                       : FloatsText(static_cast<const float*>(field), type.floats);
        case FieldKind::Link:
            return LinkText(field, type);
        case FieldKind::List:
            return NumbersText(field, type);
        default:
            return std::nullopt;
    }
}

// Numbers share one line, as in 1 2 3. An empty list gives an empty value, which is not the same
// as none: none makes WriteField give each element a line of its own.
std::optional<std::string> ContentWriter::NumbersText(const void* field, const FieldType& type) const {
    if (type.element->kind != FieldKind::Integer && type.element->kind != FieldKind::Real)
        return std::nullopt;
    std::vector<std::string> numbers;
    for (std::size_t i = 0; i < type.count(field); ++i) {
        numbers.push_back(*LineOf(type.at(const_cast<void*>(field), i), *type.element));
    }
    return Text::Join(numbers, " ");
}

std::string ContentWriter::LinkText(const void* field, const FieldType& type) const {
    Object* target = type.getLink(field);
    if (!target) return "none";
    if (auto* asset = dynamic_cast<DataAsset*>(target)) return Quoted(asset->name);
    auto* component = dynamic_cast<Component*>(target);
    const SceneObject* object = component ? component->GetObject() : dynamic_cast<SceneObject*>(target);
    // A link to the holder's own object, or to any component on it, is a dot.
    if (object == holder->GetObject()) return ".";
    std::string path;
    // Climbs from the target and puts each parent's name in front, leaving out the root's: Hand
    // inside Arm, which is directly below the root, gives Arm/Hand.
    for (; object && object != &root; object = object->GetParent()) {
        path = object->name + (path.empty() ? "" : "/" + path);
    }
    // No object is left when the climb passed the top without meeting the root. An empty path
    // means that the target is the root itself, which has no path.
    if (!object || path.empty()) throw std::runtime_error("A link leads out of " + root.name);
    return Quoted(path);
}
