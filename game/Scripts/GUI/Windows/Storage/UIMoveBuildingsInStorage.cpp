#include "game/Scripts/GUI/Windows/Storage/UIMoveBuildingsInStorage.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "game/Scripts/GUI/UIMainInterface.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void UIMoveBuildingsInStorage::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("okButton", okButton)("noButton", noButton)("question", question);
}

void UIMoveBuildingsInStorage::Show(EntityBase* entity) {
    if (auto* window = GUIManager::GetWindow<UIMoveBuildingsInStorage>()) window->Init(entity);
}

void UIMoveBuildingsInStorage::Init(EntityBase* entity) {
    if (!IsOpened() && !Open()) return;
    // Where the title asks already, there is none.
    if (question) question->text = Extensions::Localize(tag);
    okButton->onClick.Clear();
    okButton->onClick.Add(this, [this, asked = Ref<EntityBase>(entity)] {
        if (asked) {
            OkButtonClick(asked);
        } else {
            Close();
        }
    });
}

void UIMoveBuildingsInStorage::OkButtonClick(EntityBase* entity) {
    Close();
    Player::Current()->Entities->AddEntityInStorage(entity, false);
}

void UIMoveBuildingsInStorage::OnOpen() {
    WindowBase::OnOpen();
    noButton->onClick.Add(this, [this] {
        if (UIMainInterface* hud = UIMainInterface::MainInterface) StartRoutine(hud, hud->ResetObject(true));
        Close();
    });
}

void UIMoveBuildingsInStorage::OnClose() {
    okButton->onClick.Clear();
    noButton->onClick.Clear();
    WindowBase::OnClose();
}
