#include "game/Scripts/GUI/Windows/Production/UIGarbageInterface.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityCollectable.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

void UIGarbageInterface::Fields(FieldVisitor& fields) {
    UIFeedBase::Fields(fields);
    fields("IsQuestRequired", IsQuestRequired)("QuestRequired", QuestRequired);
    fields("LevelRequired", LevelRequired)("OnBlockedMessage", OnBlockedMessage);
}

bool UIGarbageInterface::TryOpen() {
    Ref<Player> player = Player::Current();
    bool isOpen = player->level() >= LevelRequired &&
                  (!IsQuestRequired || player->Quests->IsPlayingOrComplete(QuestRequired));
    if (!isOpen) SoaringText::Say(Language::Get(OnBlockedMessage.tag, {std::to_string(LevelRequired)}));
    return isOpen;
}

void UIGarbageInterface::SetTargets(EntityBase* entity) {
    auto* tapped = dynamic_cast<EntityCollectable*>(entity);
    if (!tapped || !tapped->ItemRequired || !tapped->CanCollect()) return;
    tool = tapped->ItemRequired;
    targets = {entity};
    for (auto* other : entity->Controller->GetEntities<EntityCollectable>(entity->EntityData()->Category())) {
        if (other != tapped && other->ItemRequired == tool) targets.emplace_back(other);
    }
}

void UIGarbageInterface::SetUIInfo(FeedUIResult& result) {
    result.Receipes = {std::make_shared<ItemCraftData>(tool)};
    ShowPanel();
}

void UIGarbageInterface::InitReciept(const Recipes&) {
    InitTool(tool);
}

bool UIGarbageInterface::DragHandle(SceneObject* object, int) {
    auto* found = dynamic_cast<EntityCollectable*>(EntityOf(object));
    if (!found || !Extensions::Contains(targets, found) || IsInCollectedItem(found)) return false;
    // What is being cleared lies there for a while.
    if (!found->CanCollect()) return false;
    // The stroke begins on the one that was tapped.
    if (!IsCollected() && found != Target()) return false;
    if (Player::Current()->Items->CanRemoveItem(tool->id, 1)) {
        if (!found->Collect(false)) return false;
    } else {
        StartQueueAdd(found, tool->icon);
    }
    HidePanelAndItems();
    AddInCollectedItem(found);
    return true;
}

void UIGarbageInterface::StartQueueJobStart(int) {
    BuyToolsFor(startQueue, tool);
}

void UIGarbageInterface::BuyToolsFor(const std::vector<Ref<EntityBase>>& obstacles, const ItemData* tool) {
    SceneObject* source = obstacles.front() ? obstacles.front()->ViewGameObject() : nullptr;
    Payment::Pay(
        Item::Make(tool, int(obstacles.size())), StatisticTag::DESTROY,
        [obstacles, tool] {
            for (const Ref<EntityBase>& entity : obstacles) {
                Payment::BeginPaid({Item::Make(tool, 1)}, StatisticTag::DESTROY, [&entity] {
                    auto* found = dynamic_cast<EntityCollectable*>(entity.Get());
                    return found && found->Collect(true);
                });
            }
        },
        {}, source);
}
