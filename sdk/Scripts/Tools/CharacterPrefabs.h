#pragma once

#include <string>
#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/Component.h"

// The characters who can appear in the town, by name.
class CharacterPrefabs : public Component {
public:
    struct Character {
        std::string Name;
        Ref<SceneObject> Prefab;
        void Fields(FieldVisitor& fields);
    };

    // The latest that was enabled.
    inline static ::Instance<CharacterPrefabs> Instance;

    std::vector<Character> Prefabs;

    std::vector<std::string> GetNames() const;
    // With "Default" in front.
    std::vector<std::string> GetNamesWithNull() const;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override { Instance.TakeLatest(this); }
};
