#include "engine/content/Content.h"

#include <algorithm>
#include <deque>
#include <filesystem>
#include <map>
#include <set>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/content/ContentReader.h"
#include "engine/content/GivenFields.h"
#include "engine/content/Inheritance.h"
#include "engine/device/WholeFile.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"

namespace fs = std::filesystem;

namespace {

struct Library {
    std::string folder;
    std::vector<std::string> faults;
    // Some settings go when their row changes.
    std::unordered_map<std::string, std::vector<Ref<DataAsset>>> assetsByName;
    std::vector<Ref<DataAsset>> assets;
    std::unordered_map<const DataAsset*, std::string> places;
    std::map<std::string, Ref<SceneObject>, std::less<>> templates;
};

Library library;

std::vector<fs::path> FilesBelow(const fs::path& folder, std::string_view ending) {
    std::vector<fs::path> files;
    std::error_code none;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, none)) {
        if (entry.is_regular_file() && entry.path().extension() == ending) files.push_back(entry.path());
    }
    std::sort(files.begin(), files.end());
    return files;
}

// The template that this one begins as a copy of; none when it begins empty.
const ContentNode* BaseOf(const ContentNode& node) {
    bool hasBase = !node.children.empty() && node.children[0].key == "like";
    return hasBase ? &node.children[0] : nullptr;
}

SceneObject* ReadTemplate(const ContentNode& node, ContentReader& reader) {
    SceneObject* tree = Content::Template(node.Text());
    const ContentNode* base = BaseOf(node);
    if (base) {
        SceneObject* original = Content::Template(base->Text());
        if (!original) reader.Fault(*base, "There is no template \"" + base->Text() + "\"");
        tree = original ? original->Copy() : Create<SceneObject>();
        tree->name = node.Text();
        library.templates.emplace(tree->name, tree);
    }
    reader.FillObject(*tree, node.children, base != nullptr);
    return tree;
}

// Assets that were made inside others come last in the list and first here, and tables before their rows,
// which may ask them.
void FinishAssets(std::size_t known) {
    std::vector<Ref<DataAsset>> added(library.assets.begin() + std::ptrdiff_t(known), library.assets.end());
    std::ranges::stable_sort(added, {}, [](const Ref<DataAsset>& asset) {
        return asset->name.find('/') != std::string::npos ? 0 : asset->IsOnlyOne() ? 1 : 2;
    });
    for (const Ref<DataAsset>& asset : added) {
        if (asset) Hooks::Guard("AfterLoad", asset, [&] { asset->AfterLoad(); });
    }
    GivenFields::Forget();
}

// What stands in a file, and who reads it.
struct Authored {
    const ContentNode* node;
    ContentReader* reader;
    // None for a template.
    DataAsset* asset = nullptr;
};

// None when its class is unknown, or has its only asset.
DataAsset* MakeAsset(const ContentNode& node, ContentReader& reader) {
    const ClassInfo* info = reader.FindClass(node, node.key, ClassInfo::Of<DataAsset>());
    if (!info) return nullptr;
    auto* asset = static_cast<DataAsset*>(info->create());
    asset->name = node.Text();
    std::vector<DataAsset*> others = asset->IsOnlyOne() ? Content::All(*info) : std::vector<DataAsset*>();
    if (!others.empty()) {
        reader.Fault(node, "There is another " + info->name + ", \"" + others[0]->name + "\"");
        DestroyNow(asset);
        return nullptr;
    }
    if (Content::Find(*info, asset->name)) {
        reader.Fault(node, "There is another " + info->name + " \"" + asset->name + "\"");
    }
    Content::Add(asset, reader.Place(node));
    GivenFields::Note(*asset, node.children);
    return asset;
}

// Whether something below the template can't be had before another one is read. What is already there can be
// linked, but not copied. A template's own name may also be that of its picture.
bool NeedsUnread(const ContentNode& node, const std::string& own, const std::set<std::string>& unread) {
    bool isCopy = node.key == "copy" || node.key == "like";
    for (const std::string& name : node.Values()) {
        bool isLinkable = name == own || Content::Template(name);
        if (unread.contains(name) && (isCopy || !isLinkable)) return true;
    }
    return std::ranges::any_of(node.children,
                               [&](const ContentNode& child) { return NeedsUnread(child, own, unread); });
}

// A template may copy another one that stands later.
void ReadTemplates(std::vector<Authored> templates, std::set<std::string> unread) {
    while (!templates.empty()) {
        std::vector<Authored> waiting;
        for (const Authored& one : templates) {
            std::string name = one.node->Text();
            if (std::ranges::any_of(one.node->children, [&](const ContentNode& child) {
                    return NeedsUnread(child, name, unread);
                })) {
                waiting.push_back(one);
                continue;
            }
            one.reader->ResolveLinks({ReadTemplate(*one.node, *one.reader)});
            unread.erase(name);
        }
        if (waiting.size() == templates.size()) {
            for (const Authored& one : waiting) one.reader->Fault(*one.node, "This template needs itself");
            return;
        }
        templates = std::move(waiting);
    }
}

// Assets and templates may name each other in any order, so all exist before any is filled.
void ReadAll(std::deque<ContentFile>& files) {
    InheritFields(files, library.faults);
    std::size_t known = library.assets.size();
    std::deque<ContentReader> readers;
    std::vector<Authored> assets;
    std::vector<Authored> templates;
    std::set<std::string> unread;
    for (const ContentFile& file : files) {
        ContentReader& reader = readers.emplace_back(file, library.faults);
        for (const ContentNode& node : file.nodes) {
            if (node.key != "template") {
                if (DataAsset* asset = MakeAsset(node, reader)) assets.push_back({&node, &reader, asset});
                continue;
            }
            if (library.templates.contains(node.Text()) || !unread.insert(node.Text()).second) {
                reader.Fault(node, "There is another template \"" + node.Text() + "\"");
                continue;
            }
            templates.push_back({&node, &reader});
            // Its object exists from the start, so that others can link to it.
            if (!BaseOf(node)) library.templates.emplace(node.Text(), Create<SceneObject>(node.Text()));
        }
    }
    ReadTemplates(std::move(templates), std::move(unread));
    for (const Authored& one : assets) {
        one.reader->ReadFields(*one.asset, one.node->children);
        one.reader->ResolveLinks({});
    }
    FinishAssets(known);
}

bool Report(std::size_t known) {
    for (std::size_t i = known; i < library.faults.size(); ++i) Log::Error(library.faults[i]);
    return library.faults.size() == known;
}

// Every picture is a sprite; sizes.txt says where they stand on the ground and how they stretch.
void ReadPictures() {
    fs::path folder = fs::path(library.folder) / "art";
    for (const char* ending : {".svg", ".png"}) {
        for (const fs::path& path : FilesBelow(folder, ending)) {
            auto* sprite = Create<Sprite>();
            sprite->name = path.stem();
            sprite->file = path;
            Content::Add(sprite);
        }
    }
    std::string sizes = WholeFile::Read(folder / "sizes.txt").value_or("");
    ContentFile file = ContentFile::Parse(sizes, folder / "sizes.txt");
    ContentReader reader(file, library.faults);
    std::set<std::string> sized;
    for (const ContentNode& node : file.nodes) {
        sized.insert(node.key);
        auto* sprite = Content::Find<Sprite>(node.key);
        std::vector<std::string> values = node.Values();
        bool isStretched = !values.empty() && values[0] == "9slice";
        std::vector<float> numbers;
        for (std::size_t i = isStretched; i < values.size(); ++i) {
            if (std::optional<double> number = ParseNumber(values[i])) numbers.push_back(float(*number));
        }
        if (!sprite) {
            reader.Fault(node, "There is no picture \"" + node.key + "\"");
        } else if (numbers.size() + isStretched != values.size() || numbers.size() < 4) {
            reader.Fault(node, "\"" + node.key + "\" needs four numbers or more");
        } else if (isStretched) {
            sprite->border = {numbers[0], numbers[1], numbers[2], numbers[3]};
        } else if (numbers[0] <= 0 || numbers[1] <= 0) {
            reader.Fault(node, "\"" + node.key + "\" has no size");
        } else {
            sprite->pivot = {numbers[2] / numbers[0], 1 - numbers[3] / numbers[1]};
        }
    }
    for (const Sprite* sprite : Content::All<Sprite>()) {
        if (sized.contains(sprite->name)) continue;
        library.faults.push_back(sprite->file +
                                 ": sizes.txt has no line for this picture, which says where it "
                                 "stands on the ground");
    }
}

}  // namespace

bool Content::Open(const std::string& folder) {
    library.folder = folder;
    std::size_t known = library.faults.size();
    ReadPictures();
    std::deque<ContentFile> files;
    for (const fs::path& path : FilesBelow(folder, ".town")) {
        if (path.parent_path().filename() == "scenes") continue;
        files.push_back(ContentFile::Parse(WholeFile::Read(path).value_or(""), path));
    }
    ReadAll(files);
    return Report(known);
}

bool Content::Read(std::string_view text, const std::string& name) {
    std::size_t known = library.faults.size();
    std::deque<ContentFile> files{ContentFile::Parse(text, name)};
    ReadAll(files);
    return Report(known);
}

bool Content::ReadFields(Object& object, std::string_view text, const std::string& name) {
    std::size_t known = library.faults.size();
    ContentFile file = ContentFile::Parse(text, name);
    ContentReader reader(file, library.faults);
    std::size_t knownAssets = library.assets.size();
    reader.ReadFields(object, file.nodes);
    std::vector<Ref<SceneObject>> roots;
    for (const Ref<Scene>& scene : Scenes::Loaded())
        roots.insert(roots.end(), scene->Roots().begin(), scene->Roots().end());
    reader.ResolveLinks(roots);
    FinishAssets(knownAssets);
    return Report(known);
}

const std::vector<std::string>& Content::Faults() {
    return library.faults;
}

void Content::Clear() {
    for (const Ref<DataAsset>& asset : library.assets) DestroyNow(asset);
    for (auto& [name, tree] : library.templates) DestroyNow(tree);
    library = {};
}

DataAsset* Content::Find(const ClassInfo& info, std::string_view name) {
    auto found = library.assetsByName.find(std::string(name));
    if (found == library.assetsByName.end()) return nullptr;
    for (const Ref<DataAsset>& asset : found->second) {
        if (asset && asset->GetClass().IsA(info)) return asset;
    }
    return nullptr;
}

std::vector<DataAsset*> Content::All(const ClassInfo& info) {
    std::vector<DataAsset*> found;
    for (const Ref<DataAsset>& asset : library.assets) {
        if (asset && asset->GetClass().IsA(info)) found.push_back(asset);
    }
    return found;
}

void Content::Fault(const DataAsset& asset, const std::string& message) {
    auto place = library.places.find(&asset);
    library.faults.push_back((place == library.places.end() ? asset.name : place->second) + ": " + message);
}

void Content::Add(DataAsset* asset, const std::string& place) {
    library.assets.push_back(asset);
    if (!place.empty()) library.places[asset] = place;
    library.assetsByName[asset->name].push_back(asset);
}

SceneObject* Content::Template(std::string_view name) {
    auto found = library.templates.find(name);
    return found == library.templates.end() ? nullptr : found->second.Get();
}

std::string Content::Path(std::string_view file) {
    return fs::path(library.folder) / file;
}

std::optional<std::string> Content::Text(std::string_view path) {
    return WholeFile::Read(Path(path) + ".txt");
}

bool Content::HasText(std::string_view path) {
    return fs::exists(Path(path) + ".txt");
}

bool Content::HasScene(const std::string& name) {
    return fs::exists(Path("scenes/" + name + ".town"));
}

std::vector<SceneObject*> Content::BuildScene(const std::string& name) {
    std::string path = Path("scenes/" + name + ".town");
    std::optional<std::string> text = WholeFile::Read(path);
    if (!text) {
        Log::Error("There is no scene \"" + name + "\"");
        return {};
    }
    ContentFile file = ContentFile::Parse(*text, path);
    std::size_t known = library.faults.size();
    std::size_t knownAssets = library.assets.size();
    ContentReader reader(file, library.faults);
    std::vector<SceneObject*> roots;
    for (const ContentNode& node : file.nodes) {
        if (node.key != "object" && node.key != "copy") {
            reader.Fault(node, "A scene is made of objects and copies");
        } else if (SceneObject* root = reader.ReadObject(node)) {
            roots.push_back(root);
        }
    }
    reader.ResolveLinks({roots.begin(), roots.end()});
    FinishAssets(knownAssets);
    Report(known);
    return roots;
}
