#pragma once

#include <string>
#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Ref.h"
#include "engine/content/DataAsset.h"

class EntityData;
class QuestData;
class SceneObject;
class Sprite;

// A formula of the player's level L and the level U from which its group works, worked out for every level
// ahead of play.
class ExpressionCache {
public:
    std::string Expression;

    explicit ExpressionCache(std::string formula = "20") : Expression(std::move(formula)) {}
    void Fields(FieldVisitor& fields);

    // At the current player's level.
    int Value() const;
    // Levels outside the table count as its first or last.
    int ValueFor(int level) const;
    void Refresh(int unlockLevel);
    // -1 when the formula is broken.
    double Evaluate(int level, int unlockLevel) const;

private:
    std::vector<int> values{0};
};

// Clickers that share a budget: so many at once, so many taps a day.
class ClickerGroup : public DataAsset {
public:
    // Saves and drop tables know the group by it. Both kinds of groups are numbered together, from 1.
    int index = -1;
    int MaxCount = 10;
    int UnlockLevel = 1;
    // Those on locked land can't be tapped.
    bool NeedUnlockArea = false;
    // Works only while it runs or after it is done.
    const QuestData* QuestRequired = nullptr;
    ExpressionCache CollectCount{"15 + L * 2"};
    // Minutes until a tap comes back.
    ExpressionCache RestoreSpeed{"2"};
    // How many are shown now.
    int Usages = 0;

    void Fields(FieldVisitor& fields) override;
    // Reports a missing or repeated number.
    void AfterLoad() override;

    int Index() const { return index; }
    std::string Name() const { return name.empty() ? Autoname() : name; }
    virtual std::string Autoname() const { return "New Group"; }
    // How many more may be shown now.
    int AvailableCount() const;
    void RefreshTables();
};

// Clickers that are entities of the town.
class EntityGroup : public ClickerGroup {
public:
    std::vector<const EntityData*> Clickers;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override;
};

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
