#include "game/Scripts/GUI/Windows/Friends/UISuperFriendlyButton.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"

void UISuperFriendlyButton::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("buttonText", buttonText)("description", description)("reward", reward);
    fields("doneFlag", doneFlag)("button", button)("FBType", FBType);
}

void UISuperFriendlyButton::Init(const std::string& name, int gemReward, bool isDone) {
    buttonText->text = name;
    description->text = name;
    reward->text = std::to_string(gemReward);
    doneFlag->GetObject()->SetActive(isDone);
    button->GetObject()->SetActive(!isDone);
    description->SetEnabled(isDone);
}
