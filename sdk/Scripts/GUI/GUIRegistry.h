#pragma once

#include <vector>

#include "engine/base/ClassInfo.h"
#include "sdk/Scripts/GUI/GUIElementBase.h"

// The elements of one kind: one of each class, and those that are open, oldest first.
class GUIRegistry {
public:
    using Elements = std::vector<Ref<GUIElementBase>>;

    Elements existing;
    Elements opened;

    // Registers those of the kind that are below the parent. All wake now; those that nobody opened sleep a
    // frame later.
    void InitElements(Component* parent, bool (*isOfKind)(GUIElementBase*));
    // Of exactly this class; a missing one is logged.
    GUIElementBase* GetElement(const ClassInfo& type) const;
    bool IsOpened(const GUIElementBase* element) const;
    bool AddOpened(GUIElementBase* element);
    bool AddClosed(GUIElementBase* element);

private:
    GUIElementBase* Find(const ClassInfo& type) const;
};
