#include "sdk/Scripts/Entities/Behaviours/EntityAdministration.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/Windows/Roulette/UIRoulette.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/GUIManager.h"

namespace {

constexpr const char* freeSpin = "casino";

}  // namespace

void EntityAdministration::Fields(FieldVisitor& fields) {
    EntityRepairable::Fields(fields);
    fields("notifyItemId", notifyItemId);
}

void EntityAdministration::Init() {
    EntityRepairable::Init();
    InitPaleView();
    UIRoulette::OnNewDay.Add(this, [this] { ShowFreeSpin(1); });
}

void EntityAdministration::OnViewEnable() {
    EntityRepairable::OnViewEnable();
    RefreshView();
    ShowFreeSpin(1);
}

void EntityAdministration::CompleteRepairing() {
    EntityRepairable::CompleteRepairing();
    ShowFreeSpin(2);
}

void EntityAdministration::ShowFreeSpin(float delay) {
    if (IsRepaired() && ViewObject) StartRoutine(ViewObject, TryShowBubble(delay));
}

Routine EntityAdministration::TryShowBubble(float delay) {
    co_await Seconds(delay);
    const ItemData* item = ItemDatabase::instance()->Item(notifyItemId);
    auto* wheel = GUIManager::GetWindow<UIRoulette>();
    if (!item || IsRepairing() || !wheel || !wheel->isFree()) co_return;
    if (Bubbles::Get(BubbleNode(), freeSpin)) co_return;
    Bubbles::ShowCustom(BubbleNode(), freeSpin, {Bubbles::BIcon(item->icon)});
    UIRoulette::OnRolled.Add(this, &EntityAdministration::OnRolled);
}

void EntityAdministration::OnRolled() {
    UIRoulette::OnRolled.Remove(this, &EntityAdministration::OnRolled);
    Bubbles::Hide(BubbleNode());
}
