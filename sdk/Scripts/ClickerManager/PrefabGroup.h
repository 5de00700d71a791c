#pragma once

#include <string>
#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Ref.h"
#include "sdk/Scripts/ClickerManager/ClickerGroup.h"

class Item;
class SceneObject;
class Sprite;

// A kind of clicker that appears by itself and is gone when tapped.
struct ClickerObjectInfo {
    enum class Mode { Item, Object };

    Mode ObjectMode = Mode::Item;
    // Tells the drops of one group's kinds apart.
    std::string Postfix;
    // A template with a ClickerObject. Without one the manager's own is used.
    Ref<SceneObject> Object;
    const Sprite* Icon = nullptr;

    void Fields(FieldVisitor& fields);
};
template <>
inline constexpr auto enumMembers<ClickerObjectInfo::Mode> =
    Members<ClickerObjectInfo::Mode>({{"Item", 0}, {"Object", 1}});

class PrefabGroup : public ClickerGroup {
public:
    std::vector<ClickerObjectInfo> Clickers;

    void Fields(FieldVisitor& fields) override;
};
