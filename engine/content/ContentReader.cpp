/*
 * Fills objects from content nodes by way of their field descriptions. ReadObject and FillObject
 * build trees with their components; these and ReadFields lead through ReadField to ReadValue,
 * which descends by the field's kind down to single texts. Links to assets are set at once, so the
 * asset has to be known already. Links to objects are noted with the current `holder` and wait for
 * ResolveLinks; until then the nodes, and the fields the notes point to, have to stay where they
 * are. A fault is noted and reading goes on.
 */
#include "engine/content/ContentReader.h"

#include <algorithm>

#include "engine/base/ClassInfo.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/content/Content.h"
#include "engine/content/GivenFields.h"
#include "engine/scene/SceneObject.h"

namespace {

// One signed byte gives 8 bits and a highest value of 127, so -128 to 127 fit; unsigned it is 0 to
// 255. Eight bytes are answered first because the shift below has no room for them.
bool FitsInteger(std::int64_t value, const FieldType& type) {
    if (type.bytes >= 8) return true;
    int bits = type.bytes * 8;
    std::int64_t highest = (std::int64_t(1) << (type.isSigned ? bits - 1 : bits)) - 1;
    return value <= highest && value >= (type.isSigned ? -highest - 1 : 0);
}

// The caller makes sure that `count` texts follow from `first` on. On failure the numbers before
// the bad one are already written.
bool ReadFloats(const std::vector<std::string>& texts, std::size_t first, float* floats, int count) {
    for (int i = 0; i < count; ++i) {
        std::optional<double> number = ParseNumber(texts[first + std::size_t(i)]);
        if (!number) return false;
        floats[i] = float(*number);
    }
    return true;
}

}  // namespace

ContentReader::ContentReader(const ContentFile& file, std::vector<std::string>& faults)
    : file(file), faults(faults) {
    // The faults of parsing come first, so one list holds everything that is wrong with the file.
    faults.insert(faults.end(), file.faults.begin(), file.faults.end());
}

void ContentReader::Fault(const ContentNode& node, const std::string& message) {
    faults.push_back(Place(node) + ": " + message);
}

// A node taken over from another file names that file, since its line number counts there.
std::string ContentReader::Place(const ContentNode& node) const {
    return (node.otherFile ? *node.otherFile : file.name) + ":" + std::to_string(node.line);
}

const ClassInfo* ContentReader::FindClass(const ContentNode& node, const std::string& name,
                                          const ClassInfo& kind) {
    const ClassInfo* info = Classes::Find(name);
    if (!info) {
        Fault(node,
              "There is no class \"" + name + "\". Is it registered in its folder's RegisterClasses.cpp?");
    } else if (!info->IsA(kind)) {
        Fault(node, "\"" + name + "\" isn't registered as a " + kind.name);
    } else if (!info->create) {
        Fault(node,
              "\"" + name + "\" can't be made: it is abstract, or has no constructor without arguments");
    } else {
        return info;
    }
    return nullptr;
}

// ---- Fields ----

void ContentReader::ReadFields(Object& object, const std::vector<ContentNode>& nodes) {
    // Links read from here on are noted with this holder. It stays set on return, so whoever reads
    // one object within another has to put the outer one back.
    holder = &object;
    std::vector<FieldEntry> fields = CollectFields(object);
    for (const ContentNode& node : nodes) ReadField(object.GetClass().name, fields, nodes, node);
}

// `node` has to be an element of `nodes` itself, not a copy: the search for an earlier one of the
// same key runs from the first element up to its address. The first one keeps its value, the
// second is a fault.
void ContentReader::ReadField(std::string_view owner, const std::vector<FieldEntry>& fields,
                              const std::vector<ContentNode>& nodes, const ContentNode& node) {
    // Links already wait for the place where the first one left them.
    if (std::any_of(nodes.data(), &node, [&](const ContentNode& other) { return other.key == node.key; })) {
        return Fault(node, "\"" + node.key + "\" is written twice");
    }
    for (const FieldEntry& entry : fields) {
        if (entry.name == node.key) return ReadValue(entry.field, *entry.type, node);
    }
    Fault(node, std::string(owner) + " has no field \"" + node.key + "\"");
}

// The order of the cases counts. A text takes the whole rest of the line, blanks included, before
// anything is split at blanks. A link first tries to make its target in place, and is looked up by
// name when that fails.
void ContentReader::ReadValue(void* field, const FieldType& type, const ContentNode& node,
                              const Columns& columns) {
    if (type.kind == FieldKind::Text) {
        *static_cast<std::string*>(field) = node.Text();
        return CheckNothingBelow(node);
    }
    if (type.kind == FieldKind::List) return ReadList(field, type, node);
    if (type.kind == FieldKind::Link &&
        (ReadInlineAsset(field, type, node) || ReadInlineComponent(field, type, node)))
        return;
    std::vector<std::string> texts = node.Values();
    if (!texts.empty()) {
        // A vector of three floats given "1 2 3 4" takes 3, and the fault names the "4".
        std::size_t taken = ReadTexts(field, type, texts, 0, node, columns);
        if (taken > 0 && taken < texts.size()) Fault(node, "\"" + texts[taken] + "\" is one value too many");
    } else if (type.kind != FieldKind::Record) {
        Fault(node, "\"" + node.key + "\" has no value");
    }
    if (type.kind == FieldKind::Link) return;
    if (type.kind != FieldKind::Record) return CheckNothingBelow(node);
    // A shared record is made by asking for its fields, also when none is given.
    std::vector<FieldEntry> fields = CollectFields(type, field);
    // Values on the node's own line were checked by ReadTexts. Fields below come after them, may
    // replace them, and call for another check.
    if (node.children.empty()) return;
    for (const ContentNode& child : node.children) ReadField("The record", fields, node.children, child);
    CheckRecord(field, type, node);
}

void ContentReader::CheckNothingBelow(const ContentNode& node) {
    if (!node.children.empty())
        Fault(node.children[0], "\"" + node.key + "\" has nothing that could stand below it");
}

void ContentReader::ReadList(void* field, const FieldType& type, const ContentNode& node) {
    std::vector<std::string> texts = node.Values();
    // The list gets its room at once: links note where they stand and are filled in later. What a copied
    // template has in it goes first, so that the new items begin with their defaults.
    type.resize(field, 0);
    // Each item takes at least one text or one child, so this is room enough and the last resize
    // can only shrink. Six numbers for vectors of three get room for 6 and end with a count of 2.
    type.resize(field, texts.size() + node.children.size());
    Columns columns;
    // With items below, the texts on the list's own line are names of fields, not values. For
    // records with the fields name, time and amount, "amount name" gives the columns 2 and 0, and
    // an item "- 5 a" sets amount to 5 and name to a. Item 0 exists here, as there is at least one
    // child, and lends its fields for the lookup.
    if (type.element->kind == FieldKind::Record && !node.children.empty()) {
        std::vector<FieldEntry> fields = CollectFields(*type.element, type.at(field, 0));
        for (const std::string& name : texts) {
            auto found = std::ranges::find(fields, name, &FieldEntry::name);
            if (found == fields.end()) {
                type.resize(field, 0);
                return Fault(node, "The records of this list have no field \"" + name + "\"");
            }
            columns.push_back(std::size_t(found - fields.begin()));
        }
        // Otherwise the loop below would read the column names as items.
        texts.clear();
    }
    std::size_t count = 0;
    for (std::size_t next = 0; next < texts.size();) {
        // A record without fields takes nothing; counting it as 1 keeps the loop moving and the
        // count within the room.
        next +=
            std::max<std::size_t>(ReadTexts(type.at(field, count++), *type.element, texts, next, node), 1);
    }
    for (const ContentNode& item : node.children) {
        // The item is read all the same, so that faults inside it show too.
        if (item.key != "-") Fault(item, "Items of a list begin with \"-\"");
        ReadValue(type.at(field, count++), *type.element, item, columns);
    }
    type.resize(field, count);
}

// texts[first] has to exist. The answer tells the caller where the next value begins: a record of
// one number and a vector of three takes 4 texts.
std::size_t ContentReader::ReadTexts(void* field, const FieldType& type,
                                     const std::vector<std::string>& texts, std::size_t first,
                                     const ContentNode& node, const Columns& columns) {
    if (type.kind == FieldKind::Record) {
        // A record on one line gives its fields in their order; those left out keep their defaults.
        std::vector<FieldEntry> fields = CollectFields(type, field);
        std::size_t count = columns.empty() ? fields.size() : columns.size();
        std::size_t next = first;
        for (std::size_t i = 0; i < count && next < texts.size(); ++i) {
            // Columns hold for this record alone; a record nested in it reads its fields in their
            // own order.
            const FieldEntry& entry = fields[columns.empty() ? i : columns[i]];
            next += ReadTexts(entry.field, *entry.type, texts, next, node);
        }
        CheckRecord(field, type, node);
        return next - first;
    }
    if (type.kind == FieldKind::List) {
        // Within a record on one line a list takes all that is left.
        type.resize(field, 0);
        type.resize(field, texts.size() - first);
        std::size_t count = 0;
        for (std::size_t next = first; next < texts.size();) {
            next += std::max<std::size_t>(
                ReadTexts(type.at(field, count++), *type.element, texts, next, node), 1);
        }
        type.resize(field, count);
        return texts.size() - first;
    }
    if (type.kind == FieldKind::Vector) return ReadNumbers(field, type, texts, first, node);
    ReadText(field, type, texts[first], node);
    return 1;
}

std::size_t ContentReader::ReadNumbers(void* field, const FieldType& type,
                                       const std::vector<std::string>& texts, std::size_t first,
                                       const ContentNode& node) {
    auto* floats = static_cast<float*>(field);
    // An empty quoted value is no trouble here: index 0 of an empty string is the terminating
    // zero, and the number check below turns it down.
    if (texts[first][0] == '#') {
        if (auto color = Color::Parse(texts[first]); color && type.floats == 4) {
            *static_cast<Color*>(field) = *color;
        } else {
            Fault(node, "\"" + texts[first] + "\" is no colour");
        }
        return 1;
    }
    // Rotations are written as angles in degrees.
    bool isRotation = &type == &FieldTypeOf<Quaternion>();
    int count = isRotation ? 3 : type.floats;
    // Read aside first, so that a bad third number leaves the field as it was.
    float read[4] = {};
    if (first + std::size_t(count) > texts.size() || !ReadFloats(texts, first, read, count)) {
        bool isColor = &type == &FieldTypeOf<Color>();
        Fault(node, "\"" + node.key + "\" needs " + (isColor ? "a colour such as #b0a090, or " : "") +
                        std::to_string(count) + " numbers");
        // Claims all that is left, so that the caller doesn't add a fault for each remaining text.
        return texts.size() - first;
    }
    if (isRotation) {
        *static_cast<Quaternion*>(field) = Quaternion::Euler(read[0], read[1], read[2]);
    } else {
        std::copy(read, read + count, floats);
    }
    return std::size_t(count);
}

void ContentReader::CheckRecord(void* field, const FieldType& type, const ContentNode& node) {
    // Restoring comes before the search for faults, which thus sees the restored record. It also
    // runs when restoring threw; the exception has become a fault with its place by then.
    if (type.restore) {
        try {
            type.restore(field);
        } catch (const std::exception& error) {
            Fault(node, error.what());
        }
    }
    if (!type.findFault) return;
    if (std::string fault = type.findFault(field); !fault.empty()) Fault(node, fault);
}

void ContentReader::ReadText(void* field, const FieldType& type, const std::string& text,
                             const ContentNode& node) {
    switch (type.kind) {
        // Comes from lists and records on one line, where a text with blanks needs quotes. A text
        // with a line of its own is handled in ReadValue.
        case FieldKind::Text:
            *static_cast<std::string*>(field) = text;
            return;
        case FieldKind::Boolean:
            if (text != "yes" && text != "no") return Fault(node, "\"" + text + "\" is neither yes nor no");
            *static_cast<bool*>(field) = text == "yes";
            return;
        case FieldKind::Integer: {
            std::optional<std::int64_t> number = ParseInteger(text);
            if (!number || !FitsInteger(*number, type))
                return Fault(node, "\"" + text + "\" is no fitting whole number");
            return WriteWhole(field, type, *number);
        }
        case FieldKind::Real: {
            std::optional<double> number = ParseNumber(text);
            if (!number) return Fault(node, "\"" + text + "\" is no number");
            if (type.bytes == 4) {
                *static_cast<float*>(field) = float(*number);
            } else {
                *static_cast<double*>(field) = *number;
            }
            return;
        }
        case FieldKind::Enumeration: {
            std::int64_t value = 0;
            // Members joined by | are combined bit by bit: values 1 and 4 give 5. Blanks around
            // the | would part the value in two. The field is written after the last member is
            // known, so a wrong name leaves it unchanged.
            for (const std::string& name : Text::Split(text, '|')) {
                std::optional<std::int64_t> member = type.enumeration->ValueOf(name);
                if (!member) {
                    std::string choice;
                    for (const EnumMember& other : type.enumeration->members)
                        choice += " " + std::string(other.name);
                    return Fault(node, "\"" + name + "\" is none of" + choice);
                }
                value |= *member;
            }
            return WriteWhole(field, type, value);
        }
        case FieldKind::Link:
            return ReadLink(field, type, text, node);
        default:
            return Fault(node, "\"" + node.key + "\" can't be written as one value");
    }
}

void ContentReader::ReadLink(void* field, const FieldType& type, const std::string& text,
                             const ContentNode& node) {
    // Lets a copy clear a link that its template has set.
    if (text == "none") {
        type.setLink(field, nullptr);
        return;
    }
    const ClassInfo& wanted = type.linkClass();
    if (wanted.IsA(ClassInfo::Of<DataAsset>())) {
        DataAsset* asset = Content::Find(wanted, text);
        if (!asset) return Fault(node, "There is no " + wanted.name + " \"" + text + "\"");
        type.setLink(field, asset);
        return;
    }
    // Only the address of the field is kept, which is why lists get their full room before their
    // items are read.
    links.push_back({holder, field, &type, text, &node});
}

// False means that the node is no asset made in place, and the caller goes on with an ordinary
// link. As this is tried first, a fitting class name wins over an asset of the same name.
bool ContentReader::ReadInlineAsset(void* field, const FieldType& type, const ContentNode& node) {
    const ClassInfo* info = Classes::Find(node.rest);
    if (!info || !info->create || !info->IsA(type.linkClass()) || !info->IsA(ClassInfo::Of<DataAsset>()))
        return false;
    auto* asset = static_cast<DataAsset*>(info->create());
    Object* outer = holder;
    // Named before its fields are read, because assets nested further build on it: "sword" with a
    // Blade gives "sword/Blade", and an Edge in that "sword/Blade/Edge".
    if (auto* owner = dynamic_cast<DataAsset*>(outer)) asset->name = owner->name + "/" + info->name;
    ReadFields(*asset, node.children);
    holder = outer;
    Content::Add(asset, Place(node));
    GivenFields::Note(*asset, node.children);
    type.setLink(field, asset);
    return true;
}

bool ContentReader::ReadInlineComponent(void* field, const FieldType& type, const ContentNode& node) {
    const ClassInfo* info = Classes::Find(node.rest);
    auto* outer = dynamic_cast<Component*>(holder);
    if (!outer || !info || !info->create || !info->IsA(type.linkClass()) ||
        !info->IsA(ClassInfo::Of<Component>()))
        return false;
    Component* component = outer->GetObject()->AddComponent(*info);
    ReadFields(*component, node.children);
    // ReadFields made the new component the holder; later links of the outer one have to be noted
    // with the outer one again.
    holder = outer;
    type.setLink(field, component);
    return true;
}

// ---- Objects ----

SceneObject* ContentReader::ReadObject(const ContentNode& node) {
    if (node.key == "copy") {
        std::vector<std::string> names = node.Values();
        // A copy is written as the template's name and, if wanted, a name of its own. A missing
        // template gives null, which callers have to expect.
        SceneObject* original = names.empty() ? nullptr : Content::Template(names[0]);
        if (!original) {
            Fault(node, "There is no template \"" + (names.empty() ? "" : names[0]) + "\"");
            return nullptr;
        }
        SceneObject* copy = original->Copy();
        copy->name = names.size() > 1 ? names[1] : names[0];
        FillObject(*copy, node.children, true);
        return copy;
    }
    auto* object = Create<SceneObject>(node.Text());
    FillObject(*object, node.children);
    return object;
}

void ContentReader::FillObject(SceneObject& object, const std::vector<ContentNode>& nodes, bool isCopy) {
    std::vector<const Component*> read;
    // Children with a lower index came with the template, those from here on are added by the
    // nodes. An object that is no copy has 0, so the check for twins can't strike.
    const int given = isCopy ? object.ChildCount() : 0;
    for (const ContentNode& node : nodes) {
        if (node.key == "component") {
            ReadComponent(object, node, read);
        } else if (node.key == "object" || node.key == "copy") {
            ReadChild(object, node, isCopy, given);
        } else if (node.key == "position") {
            object.SetLocalPosition(ValueOf(node, Vector3()));
        } else if (node.key == "rotation") {
            object.SetLocalRotation(ValueOf(node, Quaternion()));
        } else if (node.key == "scale") {
            object.SetLocalScale(ValueOf(node, Vector3::One()));
        } else if (node.key == "tag") {
            object.tag = node.Text();
        } else if (node.key == "layer") {
            // Unreadable, the layer stays as it is, whereas the placement above falls back to the
            // default handed over.
            object.layer = ValueOf(node, object.layer);
        } else if (node.key == "active") {
            object.SetActive(ValueOf(node, true));
        } else if (node.key != "like" || &node != &nodes[0]) {
            // A "like" as the first node passes without effect here; anywhere else it is a fault,
            // as is an unknown key.
            Fault(node, "An object has no \"" + node.key + "\"");
        }
    }
}

void ContentReader::ReadChild(SceneObject& object, const ContentNode& node, bool isCopy, int given) {
    SceneObject* existing = isCopy && node.key == "object" ? object.FindChild(node.Text()) : nullptr;
    if (existing) return FillObject(*existing, node.children, true);
    // A name with a slash is a path to something that is there already, so no new child is made
    // from it.
    if (node.key == "object" && node.Text().find('/') != std::string::npos)
        return Fault(node, "There is no \"" + node.Text() + "\" here to be changed");
    SceneObject* child = ReadObject(node);
    if (!child) return;
    // Looked up before SetParent, so the search can't come upon the new child itself. With two
    // children from the template, a twin at index 0 or 1 is a fault; one at index 2 was added by
    // the file and may share its name.
    SceneObject* twin = object.FindChild(child->name);
    if (twin && twin->SiblingIndex() < given)
        Fault(node, "The template has \"" + child->name + "\" already: \"object\" changes it");
    // The placement was read before there was a parent and is meant relative to it, so the local
    // values are kept.
    child->SetParent(&object, Keep::Local);
}

void ContentReader::ReadComponent(SceneObject& object, const ContentNode& node,
                                  std::vector<const Component*>& read) {
    const ClassInfo* info = FindClass(node, node.rest, ClassInfo::Of<Component>());
    if (!info) return;
    Component* component = nullptr;
    // Takes exactly this class, not a derived one. If a template has two components of a class,
    // the first node changes the first, the second node the second, and a third adds one. Without
    // `read` they would all write to the first.
    for (const Ref<Component>& existing : object.Components()) {
        bool isRead = std::find(read.begin(), read.end(), existing.Get()) != read.end();
        if (!component && !isRead && &existing->GetClass() == info) component = existing;
    }
    if (!component) component = object.AddComponent(*info);
    read.push_back(component);
    // Set by hand, as ReadFields isn't used here: "enabled" is no field and has to be picked out.
    holder = component;
    std::vector<FieldEntry> fields = CollectFields(*component);
    for (const ContentNode& child : node.children) {
        if (child.key != "enabled") {
            ReadField(info->name, fields, node.children, child);
            continue;
        }
        component->SetEnabled(ValueOf(child, true));
    }
}

void ContentReader::ResolveLinks(const std::vector<Ref<SceneObject>>& roots) {
    for (const PendingLink& link : links) {
        // With the holder gone, the address of its field leads nowhere.
        if (!link.holder) continue;
        // From the object that holds the link outwards, then from the file's roots; "." is the holder's own
        // object.
        SceneObject* target = nullptr;
        auto* component = dynamic_cast<Component*>(link.holder.Get());
        // A holder that is no component, such as an asset, has no object to start from and finds
        // its target among the roots or templates.
        SceneObject* from = component ? component->GetObject() : nullptr;
        if (link.path == ".") target = from;
        // For "Door" held by House/Hall/Switch this looks below Switch, then Hall, then House, so
        // the nearest one wins. Templates come last and can't hide an object of the scene.
        for (SceneObject* object = from; object && !target; object = object->GetParent()) {
            target = object->FindChild(link.path);
        }
        if (!target) target = SceneObject::FindAmong(roots, link.path);
        if (!target) target = Content::Template(link.path);
        if (!target) {
            const ClassInfo& wanted = link.type->linkClass();
            bool isKind = wanted.IsA(ClassInfo::Of<Component>());
            Fault(*link.node, "There is no object or template \"" + link.path + "\"" +
                                  (isKind ? ", and it is no kind of " + wanted.name : ""));
            continue;
        }
        // The object itself is tried first, then its components in order; the first that the link
        // accepts stays.
        if (link.type->setLink(link.field, target)) continue;
        bool isSet = false;
        for (const Ref<Component>& candidate : target->Components()) {
            if (!isSet) isSet = link.type->setLink(link.field, candidate);
        }
        if (!isSet) {
            Fault(*link.node, "\"" + link.path + "\" has no " + link.type->linkClass().name);
        }
    }
    // The notes point into nodes and fields that needn't outlast this call, and a second call
    // mustn't set them again.
    links.clear();
}
