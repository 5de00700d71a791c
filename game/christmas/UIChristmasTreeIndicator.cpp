#include "game/christmas/UIChristmasTreeIndicator.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/interface/Button.h"
#include "game/Scripts/GUI/ResourceIndicator.h"
#include "game/Scripts/GUI/UIValueSlider.h"
#include "game/christmas/EntityChristmasTree.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr float secondsOpen = 5;

}  // namespace

void UIChristmasTreeIndicator::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("MainButton", MainButton)("Indicator", Indicator)("Slider", Slider)("JoyItemId", JoyItemId);
}

void UIChristmasTreeIndicator::OnWake() {
    WindowBase::OnWake();
    PlayerItems::ItemsUpdatedEventGlobal.Add(this, &UIChristmasTreeIndicator::ItemsChanged);
    MainButton->onClick.Add(this, &UIChristmasTreeIndicator::OnClick);
    EntityBase::OnEntityVisibility.Add(this, &UIChristmasTreeIndicator::FindTree);
    Ref<Player> player = Player::Current();
    Ref<EntityChristmasTree> found = player ? player->Entities->GetEntity<EntityChristmasTree>() : nullptr;
    if (found && found->ViewObject) FindTree(found->ViewObject, true);
}

// ---- The tree ----

void UIChristmasTreeIndicator::FindTree(EntityView* view, bool visible) {
    if (!visible) return;
    if (!view->Entity) return Log::Error("wtf?");
    auto* found = dynamic_cast<EntityChristmasTree*>(view->Entity.Get());
    // A friend's tree wants joy of its own.
    if (!found || !found->GetPlayer()->IsCurrent()) return;
    EntityBase::OnEntityVisibility.Remove(this, &UIChristmasTreeIndicator::FindTree);
    tree = found;
    tree->OnRequrementsUpdated.Add(this, &UIChristmasTreeIndicator::UpdateSlider);
    tree->OnThisEntityDestroy.Add(this, &UIChristmasTreeIndicator::OnTreeDestroyed);
    UpdateSlider();
}

void UIChristmasTreeIndicator::OnTreeDestroyed(bool) {
    tree->OnRequrementsUpdated.Remove(this, &UIChristmasTreeIndicator::UpdateSlider);
    tree->OnThisEntityDestroy.Remove(this, &UIChristmasTreeIndicator::OnTreeDestroyed);
    tree = nullptr;
    EntityBase::OnEntityVisibility.Add(this, &UIChristmasTreeIndicator::FindTree);
}

void UIChristmasTreeIndicator::OnClick() {
    if (tree && tree->ViewObject) GameCamera::instance()->ShowObject(tree->ViewGameObject());
}

// ---- The bar ----

void UIChristmasTreeIndicator::UpdateSlider() {
    Slider->SetWithoutAnimation(Player::Current()->Items->ItemCount(JoyItemId), tree->JoyNeeded);
}

void UIChristmasTreeIndicator::ItemsChanged(Player* player, int id, int, StatisticTag) {
    if (id != JoyItemId || !player->IsCurrent()) return;
    Open();
    closing.Stop();
    closing = Extensions::CallTimeout(
        this, [this] { Close(); }, secondsOpen);
}
