#include "game/Tovrana/Quests/QuestLogicNameCity.h"

#include "game/Scripts/CityBillboard/CityBillboard.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/User/Player.h"

void QuestLogicNameCity::OnStart() {
    if (!CityBillboard::IsDefaultName()) return Complete();
    CityBillboard::OnNameChanged.Add(this, &QuestLogicNameCity::CheckNameChanged);
}

void QuestLogicNameCity::OnEnd() {
    CityBillboard::OnNameChanged.Remove(this, &QuestLogicNameCity::CheckNameChanged);
}

void QuestLogicNameCity::CheckNameChanged(const std::string&) {
    OnProgressUpdate();
    if (!CityBillboard::IsDefaultName()) Complete();
}

std::optional<QuestLogic::Line> QuestLogicNameCity::GetObjectivesInfo() {
    return Line(this, Language::Get("QuestNameCity"), !CityBillboard::IsDefaultName());
}

void QuestLogicNameCity::Show() {
    ShowObject(::Player::Current()->Entities->GetEntity("Billboard"), true);
}
