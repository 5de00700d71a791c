#pragma once

#include <string>

#include "engine/content/DataAsset.h"
#include "sdk/Scripts/ClickerManager/ExpressionCache.h"

class QuestData;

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
