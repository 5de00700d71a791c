#include "sdk/Scripts/Zones/AreaInfoController.h"

#include "game/Scripts/GUI/NeedPeopleMessages.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Tovrana/Population.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/User/Player.h"

bool AreaInfoController::HasLevel(int level, const std::string& message) {
    if (Player::Current()->level() >= level) return true;
    SoaringText::Say(Language::Get(message, {std::to_string(level)}));
    return false;
}

bool AreaInfoController::HasPeople(int population) {
    if (Player::Current()->Population->population() >= population) return true;
    if (auto* message = GUIManager::GetWindow<NeedPeopleMessages>()) message->Show(false);
    return false;
}
