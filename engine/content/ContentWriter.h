#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Fields.h"

class Component;
class SceneObject;

// Writes an object tree as ContentReader reads it. What is as it would be by itself is left out.
class ContentWriter {
public:
    static std::string WriteTemplate(const SceneObject& tree, std::string_view name);

private:
    explicit ContentWriter(const SceneObject& root) : root(root) {}

    void WriteLine(std::string_view key, std::string_view value);
    void WriteObject(const SceneObject& object);
    void WriteComponent(Component& component);
    std::string LinesOf(const FieldEntry& entry);
    void WriteField(std::string_view key, void* field, const FieldType& type);
    // Of a field that needs no lines of its own; none for all others.
    std::optional<std::string> LineOf(const void* field, const FieldType& type) const;
    // Of a list of numbers.
    std::optional<std::string> NumbersText(const void* field, const FieldType& type) const;
    std::string LinkText(const void* field, const FieldType& type) const;

    const SceneObject& root;
    const Component* holder = nullptr;
    int depth = 0;
    std::string text;
};
