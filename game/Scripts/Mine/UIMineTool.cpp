#include "game/Scripts/Mine/UIMineTool.h"

#include "engine/scene/SceneObject.h"
#include "game/Scripts/Mine/EntityMineTile.h"
#include "game/Scripts/Mine/ToolLogic.h"
#include "game/Scripts/Mine/UIMine.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void UIMineTool::OnWake() {
    DragItemPrefab::OnWake();
    Owner = GetObject()->GetComponentInParent<UIMine>();
}

void UIMineTool::OnEnabled() {
    DragItemPrefab::OnEnabled();
    PlayerItems::OnGlobalItemsUpdate.Add(this, &UIMineTool::OnItemsUpdate);
}

void UIMineTool::OnDisabled() {
    PlayerItems::OnGlobalItemsUpdate.Remove(this, &UIMineTool::OnItemsUpdate);
    DragItemPrefab::OnDisabled();
}

void UIMineTool::Init(const EntityMineSettings::Tool& tool) {
    showCount = true;
    targetTool = tool.Logic();
    Init(tool.ItemData()->icon, std::to_string(Player::Current()->Items->ItemCount(tool.Item)));
}

void UIMineTool::OnItemsUpdate(int id, int, SceneObject*, StatisticTag) {
    if (targetTool && id == targetTool->Settings->Item) Init(*targetTool->Settings);
}

// Another finger may rest on a tile.
void UIMineTool::OnPointerDown(PointerEvent& event) {
    UIMineTile::CurrentTile = nullptr;
    DragItemPrefab::OnPointerDown(event);
}

void UIMineTool::OnBeginDrag(PointerEvent& event) {
    previousTile = nullptr;
    DragItemPrefab::OnBeginDrag(event);
}

void UIMineTool::OnDrag(PointerEvent& event) {
    DragItemPrefab::OnDrag(event);
    UIMineTile* view = UIMineTile::CurrentTile;
    if (!IsDragged() || !Owner->IsInteractable() || view == previousTile) return;
    previousTile = view;
    if (!view || !view->Target()->IsVisible) return Owner->HideHighlight();
    const EntityMine::SharedTile& tile = view->Target();
    if (targetTool->CanBePlaced(tile)) {
        Owner->SetHighlight(targetTool->GetTargets(tile->Owner, tile->X, tile->YLocal()),
                            UIMineTile::HighlightType::Available);
    } else {
        Owner->SetHighlight({tile}, UIMineTile::HighlightType::Unavailble);
    }
}

void UIMineTool::OnEndDrag(PointerEvent& event) {
    bool isAimed = IsDragged() && Owner->IsInteractable();
    DragItemPrefab::OnEndDrag(event);
    Owner->HideHighlight();
    previousTile = nullptr;
    Ref<UIMineTile> view = UIMineTile::CurrentTile;
    if (!isAimed || !view) return;
    UIMineTile::CurrentTile = nullptr;
    UseTool(*view);
}

void UIMineTool::UseTool(UIMineTile& view) {
    // By the time it is paid, the view may show another tile.
    EntityMine::SharedTile tile = view.Target();
    Ref<EntityMine::ToolLogic> logic = targetTool;
    if (!tile->IsVisible || !logic->CanBePlaced(tile) || !logic->IsUseable(tile)) return;
    Ref<SceneObject> source = view.GetObject();
    auto strike = [tile, logic, source] {
        Ref<EntityMine> mine = tile->Owner;
        if (!mine) return;
        if (!GUIManager::IsWindowOpened<UIMine>()) GUIManager::OpenWindow<UIMine>(mine);
        if (logic->Use(tile))
            Player::Current()->Items->RemoveItem(logic->Settings->Item, 1, source, StatisticTag::RECIPE);
    };
    Payment::PurchaseShortage({Item::Make(logic->Settings->Item, 1)}, StatisticTag::RECIPE, strike, {},
                              source);
}
