#include "game/Tovrana/Quests/QuestLogicNameCity.h"

#include "game/Scripts/CityBillboard/CityBillboard.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/User/Player.h"

bool QuestLogicNameCity::IsConditionsComplete() {
    return !CityBillboard::IsDefaultName();
}

void QuestLogicNameCity::OnStart() {
    if (IsConditionsComplete()) return Complete();
    CityBillboard::OnNameChanged.Add(this, [this](const std::string&) { Complete(); });
}

std::optional<QuestLogic::Line> QuestLogicNameCity::GetObjectivesInfo() {
    return Line(this, Language::Get("QuestNameCity"), IsConditionsComplete());
}

void QuestLogicNameCity::Show() {
    ShowObject(::Player::Current()->Entities->GetEntity("Billboard"), true);
}
