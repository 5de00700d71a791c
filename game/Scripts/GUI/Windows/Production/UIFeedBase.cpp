#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/interface/Pointer.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/Cells/ReceipeItem.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr const char* startGroup = "start";

}  // namespace

void UIFeedBase::CustomEntityIcon::Fields(FieldVisitor& fields) {
    fields("Entity", Entity)("Icon", Icon);
}

void UIFeedBase::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("RecieptItems", RecieptItems)("panel", panel)("loadBubble", loadBubble);
    fields("CollectInTap", CollectInTap)("AutoZoomIn", AutoZoomIn)("customIcons", customIcons);
}

// ---- Opening ----

bool UIFeedBase::GotEnableReceipe(const EntityBase* entity) {
    EntityCategory category = entity->EntityData()->Category();
    if (category != EntityCategory::Factory && category != EntityCategory::Animal) return true;
    auto settings = entity->GetSettings<ComponentJobQueueSettings>();
    if (!settings || settings->RecipeList.empty()) return true;
    int level = (*std::ranges::min_element(settings->RecipeList, {}, &ItemCraftData::Level))->Level;
    if (Player::Current()->level() >= level) return true;
    if (SoaringText::instance()) SoaringText::instance()->Init(level, 0);
    return false;
}

bool UIFeedBase::Open(EntityBase* entity) {
    if (!entity || !GotEnableReceipe(entity)) return false;
    // The next building while the window is open.
    if (IsOpened()) Close(true);
    _openTarget = entity;
    return WindowBase::Open();
}

void UIFeedBase::OnOpen() {
    CurrentFeedWindow = this;
    isCollected = false;
    Init(_openTarget);
    if (!IsOpened()) return;
    UIEventManager::onReciepeDragStart.Add(this, &UIFeedBase::ReciepeDragStart);
    UIEventManager::onReciepeDragEnd.Add(this, &UIFeedBase::ReciepeDragEnd);
    GameCamera::OnScrollBegin.Add(this, &UIFeedBase::OnScrollBegin);
    if (AutoZoomIn) ZoomIn();
}

void UIFeedBase::Init(EntityBase* entity) {
    Unsubscribe();
    targets.clear();
    if (entity) SetTargets(entity);
    if (targets.empty()) return Close(true);
    for (ComponentJobQueueData* queue : TargetJobs()) {
        queue->OnProduceBegin.Add(this, &UIFeedBase::OnProduceBegin);
        queue->OnProduceFinish.Add(this, &UIFeedBase::OnProduceEnd);
    }
    UpdateUI(false);
    if (!IsOpened()) return;
    AfterInit();
    if (!CollectInTap) return;
    if (auto* producer = dynamic_cast<EntityProducer*>(Target())) {
        producer->TryCollect(nullptr);
        Close(true);
    }
}

void UIFeedBase::UpdateUI(bool noClose) {
    RecieptItems->Clear();
    FeedUIResult result;
    SetUIInfo(result);
    if (result.HarvestSprite) InitBasket(result.HarvestSprite);
    if (!result.Receipes.empty()) InitReciept(result.Receipes);
    // With nothing to drag it makes room for what is under way.
    bool isEmpty = !noClose && !result.HarvestSprite && result.Receipes.empty();
    if (isEmpty) Close(true);
    auto* progress =
        result.ProgressbarTargets.empty() ? nullptr : GUIManager::GetWindow<UIProgressInterface>();
    if (!progress) return;
    WindowSettings own = progress->settings;
    if (!isEmpty) {
        progress->settings =
            WindowSettings(int(own) | int(WindowSettings::Popup) | int(WindowSettings::Secondary));
    }
    progress->Open(result.ProgressbarTargets);
    progress->settings = own;
}

const Sprite* UIFeedBase::IconOf(const Sprite* sprite) const {
    for (const CustomEntityIcon& icon : customIcons) {
        if (Target() && icon.Entity == Target()->EntityData()) return icon.Icon;
    }
    return sprite;
}

void UIFeedBase::InitReciept(const Recipes& recipes) {
    RecieptItems->Clear();
    for (std::size_t i = 0; i < recipes.size(); ++i) {
        // What is to be fed shows, not what comes of it.
        bool isFood = recipes.size() == 1 && !recipes[i]->Components.empty();
        const SharedItem& shown = isFood ? recipes[i]->Components.front() : recipes[i]->Product;
        auto cell = RecieptItems->getElement(int(i))->GetComponent<DragItemPrefab>();
        cell->Init(IconOf(shown->Data()->icon), Target()->EntityData()->Category(),
                   Player::Current()->Items->ItemCount(shown->id()), shown->id(), false);
    }
    if (Target()->EntityData()->Category() == EntityCategory::Factory) {
        UIEventManager::OnProducerDragStart(Target());
    }
}

void UIFeedBase::InitBasket(const Sprite* sprite) {
    auto cell = RecieptItems->getElement(0)->GetComponent<DragItemPrefab>();
    cell->Init(sprite, Target()->EntityData()->Category(), false, true, -1, false);
}

// ---- Targets ----

std::vector<EntityBase*> UIFeedBase::GetTargets() const {
    std::vector<EntityBase*> living;
    for (const Ref<EntityBase>& entity : targets) {
        if (entity) living.push_back(entity);
    }
    return living;
}

UIFeedBase::Queues UIFeedBase::TargetJobs() const {
    Queues queues;
    for (EntityBase* entity : GetTargets()) {
        if (auto queue = entity->GetData<ComponentJobQueueData>()) queues.push_back(queue);
    }
    return queues;
}

ComponentJobQueueData* UIFeedBase::TargetJob() const {
    return Target() ? Target()->GetData<ComponentJobQueueData>().Get() : nullptr;
}

void UIFeedBase::Unsubscribe() {
    for (ComponentJobQueueData* queue : TargetJobs()) {
        queue->OnProduceBegin.Remove(this, &UIFeedBase::OnProduceBegin);
        queue->OnProduceFinish.Remove(this, &UIFeedBase::OnProduceEnd);
    }
}

SceneObject* UIFeedBase::GetItemObject(const ItemData* item, bool returnFirstIfNotFound) {
    Ref<UIFeedBase> window = CurrentFeedWindow;
    if (!window) return nullptr;
    int id = item ? item->id : -1;
    const auto& cells = window->RecieptItems->ActiveElements();
    for (const Ref<SceneObject>& cell : cells) {
        if (cell->GetComponent<DragItemPrefab>()->ItemId() == id) return cell;
    }
    return returnFirstIfNotFound && !cells.empty() ? cells.front().Get() : nullptr;
}

EntityBase* UIFeedBase::EntityOf(const SceneObject* object) {
    auto view = object ? object->GetComponent<EntityView>() : nullptr;
    return view ? view->Entity.Get() : nullptr;
}

// ---- A cell is dragged over the town ----

void UIFeedBase::ReciepeDragStart(int id) {
    CollectedItem.clear();
    isDragging = true;
    if (GetObject()->IsActiveInScene()) StartRoutine(this, DragHandlerRoutine(id));
}

Routine UIFeedBase::DragHandlerRoutine(int id) {
    while (isDragging && IsOpened() && !Pointer::Fingers().empty()) {
        Ref<GameCamera> camera = GameCamera::instance();
        if (UseMultiraycast()) {
            GameCamera::Objects objects = camera->GetScreenPointObjects();
            for (std::size_t i = objects.size(); i-- > 0;) {
                if (objects[i] && IsOpened()) DragHandle(objects[i], id);
            }
        } else if (SceneObject* object = camera->GetScreenPointObject()) {
            DragHandle(object, id);
        }
        co_await NextFrame();
    }
}

void UIFeedBase::ReciepeDragEnd(int id, bool) {
    isDragging = false;
    if (!startQueue.empty()) StartQueueJobStart(id);
    StartQueueClear();
    if (isCollected) Close(true);
}

void UIFeedBase::AddInCollectedItem(EntityBase* entity) {
    if (!IsInCollectedItem(entity)) CollectedItem.emplace_back(entity);
    isCollected = true;
}

bool UIFeedBase::IsInCollectedItem(const EntityBase* entity) const {
    return std::ranges::count(CollectedItem, entity, &Ref<EntityBase>::Get) > 0;
}

// ---- Jobs that are paid together ----

void UIFeedBase::StartQueueAdd(EntityBase* entity, const Sprite* icon) {
    if (std::ranges::count(startQueue, entity, &Ref<EntityBase>::Get) > 0) return;
    startQueue.emplace_back(entity);
    if (!loadBubble) return;
    auto bubble = Bubbles::MakeBubble<IconBubble>(loadBubble);
    if (!bubble) return;
    bubble->Set(icon, {});
    Bubbles::ShowCustom(entity->BubbleNode(), startGroup, 2, {bubble});
}

void UIFeedBase::StartQueueJobStart(int recipeId) {
    ItemList price;
    std::vector<Ref<EntityBase>> waiting;
    SceneObject* source = nullptr;
    for (const Ref<EntityBase>& entity : startQueue) {
        Recipe recipe =
            entity ? entity->GetSettings<ComponentJobQueueSettings>()->GetRecipe(recipeId) : nullptr;
        if (!recipe) continue;
        price.insert(price.end(), recipe->Components.begin(), recipe->Components.end());
        waiting.push_back(entity);
        if (!source) source = entity->ViewGameObject();
    }
    if (waiting.empty()) return;
    Payment::Pay(
        PlayerItems::SumUp(price), StatisticTag::RECIPE,
        [waiting, recipeId] {
            for (const Ref<EntityBase>& entity : waiting) {
                auto queue = entity ? entity->GetData<ComponentJobQueueData>() : nullptr;
                Recipe recipe = queue ? queue->Settings()->GetRecipe(recipeId) : nullptr;
                if (recipe && queue->AddJob(*recipe)) continue;
                // It is gone, or busy by now.
                if (recipe) {
                    Player::Current()->Items->AddItems(recipe->Components, nullptr, StatisticTag::RECIPE,
                                                       ProcessMethod::NoCheck);
                }
            }
        },
        {}, source);
}

void UIFeedBase::StartQueueClear() {
    for (const Ref<EntityBase>& entity : startQueue) {
        if (entity && loadBubble) Bubbles::Hide(entity->BubbleNode(), startGroup);
    }
    startQueue.clear();
}

// ---- The panel ----

void UIFeedBase::ShowPanel() {
    if (panel) panel->SetActive(true);
}

void UIFeedBase::HidePanel() {
    if (panel) panel->SetActive(false);
}

void UIFeedBase::HidePanelAndItems() {
    HidePanel();
    std::vector<Ref<SceneObject>> cells = RecieptItems->ActiveElements();
    for (const Ref<SceneObject>& object : cells) {
        auto cell = object->GetComponent<DragItemPrefab>();
        if (cell->IsDragged()) {
            cell->ActiveBG(false);
        } else {
            object->SetActive(false);
        }
    }
}

// ---- Closing ----

void UIFeedBase::OnScrollBegin() {
    if (!Has(WindowSettings::ManualCloseOnly)) Close();
}

void UIFeedBase::OnClose() {
    isDragging = false;
    std::vector<Ref<SceneObject>> cells = RecieptItems->ActiveElements();
    for (const Ref<SceneObject>& cell : cells) cell->GetComponent<DragItemPrefab>()->CancelDrag();
    RecieptItems->Clear();
    WindowBase::Close<UIProgressInterface>();
    CurrentFeedWindow = nullptr;
    GameCamera::OnScrollBegin.Remove(this, &UIFeedBase::OnScrollBegin);
    UIEventManager::onReciepeDragStart.Remove(this, &UIFeedBase::ReciepeDragStart);
    UIEventManager::onReciepeDragEnd.Remove(this, &UIFeedBase::ReciepeDragEnd);
    StartQueueClear();
    Unsubscribe();
    ZoomBack();
    HidePanel();
    WindowBase::OnClose();
}

void UIFeedBase::ZoomIn() {
    Ref<GameCamera> camera = GameCamera::instance();
    if (!isZoomKept || std::abs(camera->zoom() - zoomBefore) < 0.01f) zoomBefore = camera->zoom();
    isZoomKept = true;
    isZoomedIn = true;
    camera->Zoom(GameCamera::ZoomLevel::Close);
}

void UIFeedBase::ZoomBack() {
    if (!std::exchange(isZoomedIn, false)) return;
    if (Ref<GameCamera> camera = GameCamera::instance()) camera->Zoom(zoomBefore);
}
