#pragma once

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/User/Player.h"

// A step whose objective depends on the player's level. It is chosen when the quest begins and kept as long
// as the quest runs. While there is none for the level, the step waits for the next one.
template <class T>
class QuestLogicOf : public QuestLogic {
public:
    // The last one that fits is taken.
    std::vector<std::shared_ptr<T>> Objectives;

    void Fields(FieldVisitor& fields) override {
        QuestLogic::Fields(fields);
        fields("Objectives", Objectives);
    }

    const std::shared_ptr<T>& Obj() const { return obj; }
    std::shared_ptr<T> GenerateQuest(int level) const {
        if (Objectives.empty()) Log::Error("Quests Branch/Linear does not have any objectives!");
        for (std::size_t i = Objectives.size(); i-- > 0;) {
            if (Objectives[i]->Level <= level) return Objectives[i];
        }
        return nullptr;
    }
    void GenerateQuest() {
        QuestActions* stage = OwnerActions();
        obj =
            GenerateQuest(stage && stage->LevelFixed > 0 ? stage->LevelFixed : ::Player::Current()->level());
    }

    void InitObjectives(bool forced) override {
        if (obj && !forced) return;
        GenerateQuest();
        if (obj) obj->OnGenerate();
        OnGenerate();
    }
    JsonObject Serialize() override {
        JsonObject record = QuestLogic::Serialize();
        if (obj) record.Set("obj", obj->Serialize());
        return record;
    }
    void Deserialize(const JsonObject& record) override {
        QuestLogic::Deserialize(record);
        auto saved = JSONHelper::Get<JsonObject>(record, "obj");
        // Nothing suited the player yet. What does by now is still to be worked out.
        if (!saved) return;
        GenerateQuest();
        if (!obj) obj = std::make_shared<T>();
        obj->Deserialize(saved);
        // What it asked for has left the content, which may have something else.
        if (ShouldAbandon()) obj = nullptr;
    }

    bool HasObjective() const override { return obj != nullptr; }

protected:
    // An objective was looked for.
    virtual void OnGenerate() {}

private:
    std::shared_ptr<T> obj;
};
