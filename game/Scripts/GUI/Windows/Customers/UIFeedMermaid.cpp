#include "game/Scripts/GUI/Windows/Customers/UIFeedMermaid.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/Cells/DragItemPrefab.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/QuestConnections.h"
#include "sdk/Scripts/User/Player.h"

void UIFeedMermaid::Fields(FieldVisitor& fields) {
    UIRequestWindow::Fields(fields);
    fields("item", item);
}

bool UIFeedMermaid::Open(EntityBase* entity) {
    auto* mermaid = dynamic_cast<EntityCutsceneMermaid*>(entity);
    if (!mermaid || !mermaid->CurrentQuest() || !Open()) return false;
    Init(mermaid);
    return true;
}

std::function<void()> UIFeedMermaid::WayBack() {
    return WayBackTo(_mermaid);
}

void UIFeedMermaid::OnOpen() {
    UIRequestWindow::OnOpen();
    GameCamera::instance()->Zoom(GameCamera::ZoomLevel::Close);
}

void UIFeedMermaid::Init(EntityCutsceneMermaid* mermaid) {
    _mermaid = mermaid;
    const QuestInfo& quest = *mermaid->CurrentQuest();
    const QuestTask& task = *quest.tasks.front();
    item->Init(task.itemID, Player::Current()->Items->ItemCount(task.itemID), task.itemCount, true);
    item->SetActive(quest.ready() || quest.IsBuyable);
    mobParent->Show(mermaid->EntityData()->prefab, mermaid->EntityData());
}

void UIFeedMermaid::TrySell() {
    SharedQuest quest = _mermaid ? _mermaid->CurrentQuest() : nullptr;
    if (!quest || !(quest->IsBuyable || quest->ready())) return;
    auto complete = [this, mermaid = _mermaid, quest] {
        if (!mermaid || mermaid->CurrentQuest() != quest) return false;
        mermaid->CompleteQuest();
        Close();
        return true;
    };
    Payment::PayFor(_QuestHelper::ToItems(quest->tasks), StatisticTag::RECIPE, complete,
                    _mermaid->ViewGameObject());
}
