#include "game/Tovrana/Quests/QuestLogicIncreasePopulation.h"

#include "engine/base/Numbers.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "game/Tovrana/Population.h"
#include "sdk/Scripts/Bubbles/Icons.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

// ---- The objective ----

void QuestLogicIncreasePopulation_Objective::Fields(FieldVisitor& fields) {
    Objective::Fields(fields);
    fields("Koef", Koef);
}

void QuestLogicIncreasePopulation_Objective::OnGenerate() {
    const Population& people = *Player::Current()->Population;
    StartPopulation = people.population();
    TargetPopulation = StartPopulation + RoundUp(Koef * float(people.Limit() - people.population()));
}

JsonObject QuestLogicIncreasePopulation_Objective::Serialize() {
    JsonObject record = Objective::Serialize();
    record.Set("t", TargetPopulation);
    record.Set("s", StartPopulation);
    return record;
}

void QuestLogicIncreasePopulation_Objective::Deserialize(const JsonObject& record) {
    Objective::Deserialize(record);
    JSONHelper::Get(record, "t", &TargetPopulation);
    JSONHelper::Get(record, "s", &StartPopulation);
}

// ---- The step ----

void QuestLogicIncreasePopulation::Fields(FieldVisitor& fields) {
    QuestLogicOf::Fields(fields);
    fields("AbandonTreshold", AbandonTreshold)("RewardPerMan", RewardPerMan);
}

int QuestLogicIncreasePopulation::GetCost() const {
    return Obj() ? Obj()->TargetPopulation - Obj()->StartPopulation : 0;
}

void QuestLogicIncreasePopulation::OnStart() {
    ::Player::Current()->Population->OnValuesChanged.Add(this, &QuestLogicIncreasePopulation::Check);
    // They came before the game was closed, and the reward waits.
    if (IsLoaded) Check();
}

void QuestLogicIncreasePopulation::OnOwnerEnd() {
    ::Player::Current()->Population->OnValuesChanged.Remove(this, &QuestLogicIncreasePopulation::Check);
}

void QuestLogicIncreasePopulation::Check() {
    OnProgressUpdate();
    if (::Player::Current()->Population->population() >= Obj()->TargetPopulation) Complete();
}

ItemList QuestLogicIncreasePopulation::GetBonusReward() {
    return ItemHelper::Convert(RewardPerMan, float(GetCost()));
}

std::optional<QuestLogic::Line> QuestLogicIncreasePopulation::GetObjectivesInfo() {
    if (!Obj()) return std::nullopt;
    int gained = std::max(0, ::Player::Current()->Population->population() - Obj()->StartPopulation);
    std::string text = Language::Get("QuestIncreasePopulation", {std::to_string(Obj()->TargetPopulation)});
    return Line(this, text, gained, GetCost(), Extensions::GetSprite(Icons::people),
                Language::Get("QuestIncreasePopulation_hint"));
}

void QuestLogicIncreasePopulation::Show() {
    ShopWindow::Show(EntityCategory::House);
}
