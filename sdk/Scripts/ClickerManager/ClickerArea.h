#pragma once

#include <optional>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class ClickerObject;
class PrefabGroup;
struct ClickerObjectInfo;

// A part of the town in which clickers appear by themselves. It stands below the clicker manager.
class ClickerArea : public Component {
public:
    // A group that it serves.
    struct ClickerGroup {
        PrefabGroup* Group = nullptr;
        // Without a size the clickers appear on any open area of the map but the disabled one.
        Vector3 center;
        Vector3 size;
        int DisabledArea = -1;

        void Fields(FieldVisitor& fields);
        // None when no area is open.
        std::optional<Bounds> GetCollider() const;
    };

    int index = -1;
    int MaxCount = 5;
    std::vector<ClickerGroup> Groups;

    void Fields(FieldVisitor& fields) override;

    // Given by the manager when none was authored.
    int Index();
    int Count() const { return int(objects.size()); }
    bool Serves(const PrefabGroup* group) const;
    // Fills it little by little, or adds a single clicker.
    void Activate(bool onlyOne);
    // It was tapped.
    void Deactivate(ClickerObject* object);
    void Clear();

private:
    struct ParsedInfo {
        const ClickerGroup* Group;
        const ClickerObjectInfo* Info;
    };

    void Activate(const ParsedInfo& entry);
    Routine Fill();

    std::vector<ParsedInfo> info;
    std::vector<Ref<ClickerObject>> objects;
    RoutineHandle activationRoutine;
};
