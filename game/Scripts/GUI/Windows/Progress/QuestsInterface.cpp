#include "game/Scripts/GUI/Windows/Progress/QuestsInterface.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/ItemPrefab.h"
#include "game/Scripts/GUI/Windows/Progress/QuestLine.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/MobPicture.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/User/Player.h"

void QuestsInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("titleText", titleText)("descriptionText", descriptionText)("rewardsItem", rewardsItem);
    fields("questItem", questItem)("takeRewardButton", takeRewardButton)("takeRewardText", takeRewardText);
    fields("closeButton", closeButton)("defaultMob", defaultMob)("mobParent", mobParent);
}

void QuestsInterface::OnWake() {
    WindowBase::OnWake();
    closeButton->onClick.Add(this, [this] { Close(); });
    takeRewardButton->onClick.Add(this, [this] {
        Close();
        if (isSkip) GetReward();
    });
}

void QuestsInterface::SetMob(SceneObject* model) {
    defaultMob = model;
}

void QuestsInterface::Show(QuestActionsOrder* order, bool isSkip) {
    if (!order || !order->OwnerQuest) return;
    auto* window = GUIManager::OpenWindow<QuestsInterface>();
    if (window && window->IsOpened()) window->LoadData(order, isSkip);
}

void QuestsInterface::LoadData(QuestActionsOrder* order, bool mayClaim) {
    questActionsOrder = order;
    isSkip = mayClaim;
    const QuestData* quest = order->OwnerQuest;
    titleText->text = quest->Title;
    descriptionText->text = quest->Description;
    ShowLines();
    SetRewardItems(order->Active() ? order->Active()->GetReward() : quest->GetReward());
    mobParent->Show(quest->GiverPrefab ? quest->GiverPrefab : defaultMob);
}

void QuestsInterface::ShowLines() {
    questItem->Clear();
    int line = 0;
    bool isDone = true;
    for (const Ref<QuestActions>& stage : questActionsOrder->Acts) {
        for (const QuestActions::Objective& objective : stage->GetObjectives()) {
            questItem->Cell<QuestLine>(line++)->Init(objective);
            isDone = isDone && objective.IsComplete();
        }
    }
    isDone = isDone || Player::Current()->Quests->IsClaimable(questActionsOrder);
    takeRewardText->text = isDone ? Language::Get("take_reward") : "Ok";
}

void QuestsInterface::SetRewardItems(const ItemList& items) {
    rewardsItem->Clear();
    int cell = 0;
    for (const SharedItem& item : items) {
        auto shown = rewardsItem->Cell<ItemPrefab>(cell++);
        shown->Init(item->id(), std::to_string(item->Count));
    }
}

void QuestsInterface::GetReward() {
    Player::Current()->Quests->GetReward(questActionsOrder);
}
