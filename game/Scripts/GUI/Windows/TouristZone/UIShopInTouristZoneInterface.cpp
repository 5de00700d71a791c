#include "game/Scripts/GUI/Windows/TouristZone/UIShopInTouristZoneInterface.h"

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Other/SpriteSetter.h"
#include "sdk/Scripts/Tools/Clocks.h"

void UIShopInTouristZoneInterface::Fields(FieldVisitor& fields) {
    UICustomerWindow::Fields(fields);
    fields("timeText", timeText)("arrowAnimator", arrowAnimator)("animDelay", animDelay);
}

void UIShopInTouristZoneInterface::Show(EntityNPC* customer) {
    if (auto* window = GUIManager::GetWindow<UIShopInTouristZoneInterface>()) window->Open(customer);
}

void UIShopInTouristZoneInterface::Init(EntityNPC* customer) {
    UICustomerWindow::Init(customer);
    SharedQuest quest = customer->CurrentQuest();
    if (!quest) return;
    if (auto sign = mobParent->GetObject()->GetComponentInChildren<SpriteSetter>())
        sign->Set(quest->tasks.front()->Data()->icon);
    timeText->GetObject()->SetActive(quest->time() > 0);
    timeText->text = Clocks::SecToTime(float(quest->time() - Clocks::time));
    arrowRoutine.Stop();
    arrowRoutine = StartRoutine(this, StartAnim());
}

Routine UIShopInTouristZoneInterface::StartAnim() {
    while (true) {
        arrowAnimator->Play("Start", -1, 0);
        co_await Seconds(animDelay);
    }
}

void UIShopInTouristZoneInterface::OnClose() {
    arrowRoutine.Stop();
    UICustomerWindow::OnClose();
}
