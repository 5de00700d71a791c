#pragma once

#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/Database/Database.h"

// The quests of the story.
class QuestDatabase : public Database {
public:
    static Ref<QuestDatabase> instance();

    const QuestData* Item(int id) const { return static_cast<const QuestData*>(FindEntry(id)); }
    const QuestData* Item(std::string_view name) const {
        return static_cast<const QuestData*>(FindEntry(name));
    }
    std::vector<const QuestData*> GetByCategory(QuestCategory category) const;
    std::string GetCategory(std::uint8_t index) const override;

protected:
    const ClassInfo& RowClass() const override;
};
