#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/content/ContentFile.h"

class Component;
class SceneObject;

// Brings content nodes into objects through their fields. Faults are collected with their file and line, and
// the rest is still read.
class ContentReader {
public:
    ContentReader(const ContentFile& file, std::vector<std::string>& faults);

    // Each node sets the field of its name.
    void ReadFields(Object& object, const std::vector<ContentNode>& nodes);

    // Builds the tree of an "object" or "copy" node. The tree is in no scene yet.
    SceneObject* ReadObject(const ContentNode& node);
    // Placement, components, children and copies of templates. In a copy, nodes change what is there already.
    void FillObject(SceneObject& object, const std::vector<ContentNode>& nodes, bool isCopy = false);
    // Sets the links between objects, once all trees that may be linked exist.
    void ResolveLinks(const std::vector<Ref<SceneObject>>& roots);

    // The registered class that the author names, if one of the kind can be made; none is a fault.
    const ClassInfo* FindClass(const ContentNode& node, const std::string& name, const ClassInfo& kind);

    void Fault(const ContentNode& node, const std::string& message);
    // "FILE:LINE"
    std::string Place(const ContentNode& node) const;

private:
    struct PendingLink {
        Ref<Object> holder;
        void* field;
        const FieldType* type;
        std::string path;
        const ContentNode* node;
    };

    // One of the nodes sets the field of its name.
    void ReadField(std::string_view owner, const std::vector<FieldEntry>& fields,
                   const std::vector<ContentNode>& nodes, const ContentNode& node);
    // The numbers of the fields that a record on one line gives; none for all of them in their order.
    using Columns = std::vector<std::size_t>;
    void ReadValue(void* field, const FieldType& type, const ContentNode& node, const Columns& columns = {});
    // The other one when it can't be read.
    template <class T>
    T ValueOf(const ContentNode& node, T otherwise) {
        ReadValue(&otherwise, FieldTypeOf<T>(), node);
        return otherwise;
    }
    void CheckNothingBelow(const ContentNode& node);
    void ReadList(void* field, const FieldType& type, const ContentNode& node);
    // From single texts, in order; answers how many it took.
    std::size_t ReadTexts(void* field, const FieldType& type, const std::vector<std::string>& texts,
                          std::size_t first, const ContentNode& node, const Columns& columns = {});
    // A vector, a rotation or a colour.
    std::size_t ReadNumbers(void* field, const FieldType& type, const std::vector<std::string>& texts,
                            std::size_t first, const ContentNode& node);
    void ReadText(void* field, const FieldType& type, const std::string& text, const ContentNode& node);
    // A link may make its asset in place: the class's name, and the fields below it.
    bool ReadInlineAsset(void* field, const FieldType& type, const ContentNode& node);
    // So may a link to a component, which the holder's object gets.
    bool ReadInlineComponent(void* field, const FieldType& type, const ContentNode& node);
    void CheckRecord(void* field, const FieldType& type, const ContentNode& node);
    void ReadLink(void* field, const FieldType& type, const std::string& text, const ContentNode& node);
    // Adds a child or, in a copy, changes one. The first `given` children are the template's.
    void ReadChild(SceneObject& object, const ContentNode& node, bool isCopy, int given);
    // Changes the first component of its class that was there before and isn't among those read, or adds one.
    void ReadComponent(SceneObject& object, const ContentNode& node, std::vector<const Component*>& read);

    const ContentFile& file;
    std::vector<std::string>& faults;
    Object* holder = nullptr;
    std::vector<PendingLink> links;
};
