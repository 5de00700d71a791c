#pragma once

#include <memory>
#include <string>
#include <vector>

#include "sdk/Scripts/Quests/QuestReward.h"
#include "sdk/Scripts/Quests/QuestTask.h"
#include "sdk/Scripts/Tools/JsonObject.h"

class Database;
class DatabaseEntry;

// An order: what a townsman, a board, the port or the caravan asks for, and what it pays. Whoever holds it
// saves it; the order book knows which ones are under way.
class QuestInfo : public ISerializable<JsonObject> {
public:
    QuestType type = QuestType::None;
    // The number of the giver within its kind; 0 is none.
    std::uint8_t questGiver = 0;
    std::vector<SharedTask> tasks;
    std::vector<SharedReward> rewards;
    bool IsSkipable = true;
    // What is missing may be bought.
    bool IsBuyable = true;
    // The row that made it; -1 is none.
    int OwnerID = -1;
    // Of a premade order, within its row.
    std::int16_t ID = -1;
    QuestState state = QuestState::None;

    QuestInfo() = default;

    // ---- The number that an order has among all ----
    int ComplexID() const { return MakeComplexID(ID, OwnerID); }
    static int MakeComplexID(int id, int owner) { return int(unsigned(id) | (unsigned(owner) + 1) << 16); }
    static int GetOwnerID(int complex) { return (complex >> 16) - 1; }
    static int GetQuestID(int complex) { return complex & 0xFFFF; }
    template <class T>
    static const T* GetOwner(const Database* table, int complex) {
        return dynamic_cast<const T*>(FindOwner(table, complex));
    }
    void SetOwner(const DatabaseEntry* row);

    void SetGiver(std::uint8_t number);
    // In seconds of the game's clock: when a wait of its holder ends.
    std::int64_t time() const { return _time; }
    void SetTime(std::int64_t value);
    void SetComplete();
    // The player holds all that it asks for.
    bool ready() const;
    virtual QuestComplexity complex() const { return _complex; }
    virtual void SetComplex(QuestComplexity value) { _complex = value; }
    // The copy shares tasks, rewards and the stored form.
    std::shared_ptr<QuestInfo> Clone() const { return std::shared_ptr<QuestInfo>(new QuestInfo(*this)); }

    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;
    virtual std::string ToString() const;

protected:
    QuestInfo(const QuestInfo&) = default;

    // The stored form may be handed out again as it is.
    bool IsStoredFresh() const;

    JsonObject serialized{nullptr};
    bool changed = false;

private:
    static const DatabaseEntry* FindOwner(const Database* table, int complex);

    std::int64_t _time = -1;
    QuestComplexity _complex = QuestComplexity::None;
};
using SharedQuest = std::shared_ptr<QuestInfo>;
