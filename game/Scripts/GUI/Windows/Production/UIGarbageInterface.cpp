#include "game/Scripts/GUI/Windows/Production/UIGarbageInterface.h"

#include "engine/base/Fields.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/View.h"
#include "game/Scripts/GUI/Cells/ReceipeItem.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityCollectable.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// In pixels.
constexpr float fingertip = 12;

bool IsUnderFinger(const EntityBase* entity) {
    if (!entity || !entity->ViewObject) return false;
    Rect seen = GameCamera::instance()->ScreenRect(entity->ViewGameObject());
    return seen.Grown(View::Scaled(fingertip)).Contains(Pointer::Position());
}

}  // namespace

void UIGarbageInterface::Fields(FieldVisitor& fields) {
    UIFeedBase::Fields(fields);
    fields("IsQuestRequired", IsQuestRequired)("QuestRequired", QuestRequired);
    fields("LevelRequired", LevelRequired)("OnBlockedMessage", OnBlockedMessage);
}

bool UIGarbageInterface::TryOpen() {
    Ref<Player> player = Player::Current();
    bool isOpen = player->level() >= LevelRequired &&
                  (!IsQuestRequired || player->Quests->IsPlayingOrComplete(QuestRequired));
    if (!isOpen && SoaringText::instance()) {
        SoaringText::instance()->Init(Language::Get(OnBlockedMessage.tag, {std::to_string(LevelRequired)}));
    }
    return isOpen;
}

void UIGarbageInterface::SetTargets(EntityBase* entity) {
    auto* tapped = dynamic_cast<EntityCollectable*>(entity);
    if (!tapped || !tapped->ItemRequired || !tapped->CanCollect()) return;
    tool = tapped->ItemRequired;
    isFirst = true;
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
    RecieptItems->getElement(0)->GetComponent<ReceipeItem>()->ShowNeed(
        Player::Current()->Items->ItemCount(tool->id),
        dynamic_cast<EntityCollectable*>(Target())->BlowsLeft());
}

// Each blow costs a tool, and who has too few knows that before the first.
void UIGarbageInterface::ReciepeDragStart(int id) {
    auto* tapped = dynamic_cast<EntityCollectable*>(Target());
    int owned = Player::Current()->Items->ItemCount(tool->id);
    if (tapped && owned > 0 && owned < tapped->BlowsLeft() && SoaringText::instance())
        SoaringText::instance()->Init(Language::Get("blows_needed", {std::to_string(tapped->BlowsLeft())}));
    UIFeedBase::ReciepeDragStart(id);
}

bool UIGarbageInterface::DragHandle(SceneObject* object, int) {
    auto* found = dynamic_cast<EntityCollectable*>(EntityOf(object));
    // From far away several trees stand under one fingertip.
    if (isFirst && IsUnderFinger(Target())) found = dynamic_cast<EntityCollectable*>(Target());
    if (!found || found->ItemRequired != tool || IsInCollectedItem(found)) return false;
    // What is being cleared lies there for a while.
    if (!found->CanCollect()) return false;
    if (isFirst && IsOnTheWay(found)) return false;
    // Four axes fell two trees; four trees with one blow each would still stand. Bought tools go to all.
    int owned = Player::Current()->Items->ItemCount(tool->id);
    if (IsCollected() && startQueue.empty() && owned < found->BlowsLeft()) return false;
    isFirst = false;
    metBefore.clear();
    if (owned > 0) {
        if (!found->Collect(false)) return false;
    } else {
        StartQueueAdd(found, tool->icon);
    }
    AddInCollectedItem(found);
    return true;
}

void UIGarbageInterface::StartQueueJobStart(int) {
    BuyToolsFor(startQueue, tool);
}

void UIGarbageInterface::BuyToolsFor(const std::vector<Ref<EntityBase>>& obstacles, const ItemData* tool) {
    auto goBack = [way = WayBackTo(obstacles.front())] { GUIManager::ReturnTo(way); };
    SceneObject* source = obstacles.front() ? obstacles.front()->ViewGameObject() : nullptr;
    // By the time it is paid, it may be another number.
    std::vector<std::pair<Ref<EntityCollectable>, SharedItem>> prices;
    ItemList sum;
    for (const Ref<EntityBase>& entity : obstacles) {
        auto* found = dynamic_cast<EntityCollectable*>(entity.Get());
        if (!found) continue;
        sum.push_back(Item::Make(tool, found->BlowsLeft()));
        prices.emplace_back(found, sum.back());
    }
    Payment::Pay(
        PlayerItems::SumUp(sum), StatisticTag::DESTROY,
        [prices] {
            for (const auto& [found, price] : prices) {
                Payment::BeginPaid({price}, StatisticTag::DESTROY,
                                   [&found] { return found && found->Collect(true); });
            }
        },
        goBack, source);
}
