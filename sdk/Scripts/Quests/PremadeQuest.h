#pragma once

#include "sdk/Scripts/Quests/QuestInfo.h"

class QuestData;

// An order that was written by hand. In the player's own town the authored record itself becomes the order
// and keeps its progress.
class PremadeQuest : public QuestInfo {
public:
    std::uint8_t levelNeeded = 1;
    // Orders of the same row that must be done first.
    std::vector<int> previousQuests;
    // Story quests that must be under way or complete.
    std::vector<const QuestData*> RequiredQuests;

    void Fields(FieldVisitor& fields);
    // With tasks, and so with progress, of its own.
    std::shared_ptr<PremadeQuest> Copy() const;
    QuestComplexity complex() const override { return QuestComplexity::Premade; }
    void SetComplex(QuestComplexity) override {}
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;
};
using SharedPremade = std::shared_ptr<PremadeQuest>;
