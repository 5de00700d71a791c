#include "game/Tovrana/Quests/QuestLogicNameCity.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/User/Player.h"

bool QuestLogicNameCity::IsConditionsComplete() {
    Pending("CityBillboard::IsDefaultName");
    return false;
}

void QuestLogicNameCity::OnStart() {
    if (IsConditionsComplete()) return Complete();
    Pending("CityBillboard::OnNameChanged");
}

std::optional<QuestLogic::Line> QuestLogicNameCity::GetObjectivesInfo() {
    return Line(this, Language::Get("QuestNameCity"), IsConditionsComplete());
}

void QuestLogicNameCity::Show() {
    ShowObject(::Player::Current()->Entities->GetEntity("Billboard"), true);
}
