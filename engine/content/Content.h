#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ClassInfo.h"
#include "engine/content/DataAsset.h"

class SceneObject;

// Everything that was authored: data assets, templates, scenes, texts and pictures, from text files in one
// folder. docs/content.md describes their form.
namespace Content {

// Reads all data assets and templates. Answers false when there were faults; each is in the log and in
// Faults().
bool Open(const std::string& folder);
const std::vector<std::string>& Faults();
// A fault that shows only beside other assets, with the place of this one. To be called in AfterLoad.
void Fault(const DataAsset& asset, const std::string& message);
// The same from a text, for tests and tools.
bool Read(std::string_view text, const std::string& name);
// Fields alone, into an object that exists. Links to objects are looked up in the loaded scenes.
bool ReadFields(Object& object, std::string_view text, const std::string& name);
// Forgets everything, for tests that begin a fresh world.
void Clear();

// An asset of the class, or of one derived from it. None when there is none of this name.
DataAsset* Find(const ClassInfo& info, std::string_view name);
template <class T>
T* Find(std::string_view name) {
    return static_cast<T*>(Find(ClassInfo::Of<T>(), name));
}
// In the order of their files and places there.
std::vector<DataAsset*> All(const ClassInfo& info);
template <class T>
std::vector<T*> All() {
    std::vector<T*> found;
    for (DataAsset* asset : All(ClassInfo::Of<T>())) found.push_back(static_cast<T*>(asset));
    return found;
}
// The place is the file and line where it was authored.
void Add(DataAsset* asset, const std::string& place = "");

// An object tree that is only ever copied. None when there is none of this name.
SceneObject* Template(std::string_view name);

// A text resource by its path without the ending, such as "Languages/en_main".
std::optional<std::string> Text(std::string_view path);
bool HasText(std::string_view path);
std::string Path(std::string_view file);

// The object trees of a scene, in no scene yet.
std::vector<SceneObject*> BuildScene(const std::string& name);
bool HasScene(const std::string& name);

}  // namespace Content
