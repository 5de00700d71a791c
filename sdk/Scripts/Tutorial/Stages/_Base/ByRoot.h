#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "sdk/Scripts/Tutorial/ITutorialStageController.h"

// What stages keep for each outermost controller until that stops.
template <class Value>
class ByRoot {
public:
    // Made when missing.
    Value& operator[](ITutorialStageController* root) {
        auto found = Find(root);
        if (found != entries.end()) return found->second;
        std::erase_if(entries, [](const auto& entry) { return !entry.first; });
        return entries.emplace_back(root, Value()).second;
    }
    // And forgets it.
    Value Take(ITutorialStageController* root) {
        auto found = Find(root);
        if (found == entries.end()) return Value();
        Value value = std::move(found->second);
        entries.erase(found);
        return value;
    }
    void Erase(ITutorialStageController* root) { Take(root); }
    template <class Action>
    void ForEach(Action action) const {
        for (const auto& entry : entries) action(entry.second);
    }

private:
    auto Find(ITutorialStageController* root) {
        return std::ranges::find_if(entries, [root](const auto& entry) { return entry.first == root; });
    }

    std::vector<std::pair<Ref<ITutorialStageController>, Value>> entries;
};
