/*
 * Replaces each leading "like" line with the fields of the asset it names. Heirs indexes the
 * assets of all files by key and name, and Fill then completes a base before copying from it, so
 * chains resolve in any order. The index points into the files' nodes, whose top-level lists must
 * not change meanwhile.
 */
#include "engine/content/Inheritance.h"

#include <algorithm>
#include <map>

#include "engine/base/ClassInfo.h"

namespace {

using Nodes = std::vector<ContentNode>;

void MarkOrigin(Nodes& nodes, const std::string& file) {
    for (ContentNode& node : nodes) {
        // An origin already set stays, so a field handed down through several files still names
        // the one it came from.
        if (!node.otherFile) node.otherFile = &file;
        MarkOrigin(node.children, file);
    }
}

// An empty list does not count, so an heir's empty list replaces the inherited one instead of
// being joined with it.
bool IsAssetList(const Nodes& nodes) {
    return !nodes.empty() && std::ranges::all_of(nodes, [](const ContentNode& node) {
        return node.key == "-" && Classes::Find(node.rest);
    });
}

// Both are lists of fields, or of assets made in place.
void Join(Nodes& inherited, const Nodes& own, bool isList) {
    for (const ContentNode& node : own) {
        auto same = std::ranges::find_if(inherited, [&](const ContentNode& other) {
            return other.key == node.key && (!isList || other.rest == node.rest);
        });
        if (same == inherited.end()) {
            inherited.push_back(node);
        } else if (isList) {
            // What is wrong with it now is the heir's.
            same->line = node.line;
            // Goes together with the line, which means nothing without its file.
            same->otherFile = node.otherFile;
            Join(same->children, node.children, false);
        } else if (IsAssetList(same->children) && IsAssetList(node.children)) {
            Join(same->children, node.children, true);
        } else {
            *same = node;
        }
    }
}

class Heirs {
public:
    Heirs(std::deque<ContentFile>& files, std::vector<std::string>& faults) : faults(faults) {
        for (ContentFile& file : files) {
            for (ContentNode& node : file.nodes) {
                if (node.key != "template") assets.emplace(node.key + " " + node.Text(), Asset{&node, &file});
            }
        }
    }
    void FillAll() {
        for (auto& [name, asset] : assets) Fill(asset);
    }

private:
    struct Asset {
        ContentNode* node;
        ContentFile* file;
        bool isFilling = false;
    };

    void Fill(Asset& asset) {
        Nodes& own = asset.node->children;
        if (own.empty() || own[0].key != "like") return;
        // Copied before it is erased, because the fault messages need its line and name. With the
        // line gone, a second visit to this asset returns at once.
        ContentNode like = own[0];
        own.erase(own.begin());
        auto fault = [&](const std::string& message) {
            faults.push_back(asset.file->name + ":" + std::to_string(like.line) + ": " + message);
        };
        auto base = assets.find(asset.node->key + " " + like.Text());
        if (base == assets.end()) return fault("There is no " + asset.node->key + " \"" + like.Text() + "\"");
        // The flag finds circles through other assets: when A is like B and B like A, filling B
        // meets A still being filled. The address finds an asset that names itself, whose flag is
        // not set yet.
        if (base->second.isFilling || &base->second == &asset) return fault("This asset is like itself");
        asset.isFilling = true;
        Fill(base->second);
        asset.isFilling = false;

        Nodes inherited = base->second.node->children;
        std::erase_if(inherited, [](const ContentNode& node) { return node.key == "id"; });
        if (base->second.file != asset.file) MarkOrigin(inherited, base->second.file->name);
        // Works on a copy, so the base keeps its own fields. Inherited fields keep their places,
        // and new ones follow them.
        Join(inherited, own, false);
        own = std::move(inherited);
    }

    std::map<std::string, Asset> assets;
    std::vector<std::string>& faults;
};

}  // namespace

void InheritFields(std::deque<ContentFile>& files, std::vector<std::string>& faults) {
    Heirs(files, faults).FillAll();
}
