#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/interface/GridLayout.h"
#include "engine/interface/Pointer.h"
#include "engine/motion/Animator.h"
#include "engine/view/Camera.h"
#include "engine/view/LineRenderer.h"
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
#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr const char* startGroup = "start";
// In pixels, less than the smallest thing that a stroke may pass.
constexpr float strokeStep = 20;

bool StartPaidJob(EntityBase* entity, const UIFeedBase::Recipe& recipe) {
    if (auto* producer = dynamic_cast<EntityProducer*>(entity)) return producer->StartPaidJob(recipe);
    auto queue = entity ? entity->GetData<ComponentJobQueueData>() : nullptr;
    return queue && queue->AddJob(*recipe);
}

}  // namespace

void UIFeedBase::CustomEntityIcon::Fields(FieldVisitor& fields) {
    fields("Entity", Entity)("Icon", Icon);
}

void UIFeedBase::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("RecieptItems", RecieptItems)("panel", panel)("loadBubble", loadBubble);
    fields("arrowAnimation", arrowAnimation)("animDelay", animDelay)("LineDrawer", LineDrawer);
    fields("CollectInTap", CollectInTap)("AutoZoomIn", AutoZoomIn)("customIcons", customIcons);
}

// ---- Opening ----

bool UIFeedBase::GotEnableReceipe(const EntityBase* entity) {
    const EntityData* producer = nullptr;
    switch (entity->EntityData()->Category()) {
        case EntityCategory::Factory:
        case EntityCategory::Animal:
            producer = entity->EntityData();
            break;
        case EntityCategory::Yard:
            if (auto* yard = dynamic_cast<const EntityYard*>(entity)) producer = yard->UnitType;
            break;
        default:
            break;
    }
    auto* settings = producer ? producer->GetSettings<ComponentJobQueueSettings>() : nullptr;
    if (!settings || settings->RecipeList.empty()) return true;
    int level = (*std::ranges::min_element(settings->RecipeList, {}, &ItemCraftData::Level))->Level;
    if (Player::Current()->level() >= level) return true;
    SoaringText::SayLevel(level, 0);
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
    if (!AutoZoomIn) return;
    originalZoom = GameCamera::instance()->ZoomGoal();
    GameCamera::instance()->Zoom(GameCamera::ZoomLevel::Close);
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
    ComponentJobQueueData* first = TargetJob();
    bool isHarvest = first && first->GotDrop();
    if (CollectInTap) {
        if (auto* producer = dynamic_cast<EntityProducer*>(Target())) {
            producer->TryCollect(nullptr);
            return Close(true);
        }
        if (first) first->ClaimDropAll();
    }
    if (LineDrawer && targets.size() > 1) ShowGuideLine(isHarvest);
}

void UIFeedBase::UpdateUI(bool noClose) {
    RecieptItems->Clear();
    FeedUIResult result;
    SetUIInfo(result);
    // Recipes that wait for a level are shown with it, those that wait for a quest are hidden.
    const Player* player = Player::Current();
    std::erase_if(result.Receipes, [player](const Recipe& recipe) {
        const QuestData* quest = recipe->Product->Data()->QuestRequired;
        return recipe->Level <= player->level() && quest && !player->Quests->IsPlayingOrComplete(quest);
    });
    if (result.HarvestSprite) InitBasket(result.HarvestSprite);
    if (!result.Receipes.empty()) InitReciept(result.Receipes);
    // With nothing to drag it makes room for what is under way.
    bool isEmpty = !noClose && result.AutoClose && !result.HarvestSprite && result.Receipes.empty();
    if (isEmpty) Close(true);
    auto* progress =
        result.ProgressbarTargets.empty() ? nullptr : GUIManager::GetWindow<UIProgressInterface>();
    if (!progress) return;
    WindowSettings own = progress->settings;
    if (!isEmpty) progress->settings |= WindowSettings::Popup | WindowSettings::Secondary;
    progress->Open(result.ProgressbarTargets);
    progress->settings = own;
}

const Sprite* UIFeedBase::GetSawingIcon(const EntityBase* entity) const {
    for (const CustomEntityIcon& icon : customIcons) {
        if (entity && icon.Entity == entity->EntityData()) return icon.Icon;
    }
    return nullptr;
}

const Sprite* UIFeedBase::IconOf(const Sprite* sprite) const {
    const Sprite* custom = GetSawingIcon(Target());
    return custom ? custom : sprite;
}

void UIFeedBase::InitReciept(const Recipes& recipes) {
    RecieptItems->Clear();
    SetAxis(recipes.size() > 2);
    for (std::size_t i = 0; i < recipes.size(); ++i) {
        // What is to be fed shows, not what comes of it.
        bool isFood = recipes.size() == 1 && !recipes[i]->Components.empty();
        const SharedItem& shown = isFood ? recipes[i]->Components.front() : recipes[i]->Product;
        auto cell = RecieptItems->Cell<DragItemPrefab>(int(i));
        cell->Init(IconOf(shown->Data()->icon), Target()->EntityData()->Category(),
                   Player::Current()->Items->ItemCount(shown->id()), shown->id(), false);
    }
    if (Target()->EntityData()->Category() == EntityCategory::Factory) {
        UIEventManager::OnProducerDragStart(Target());
    }
}

void UIFeedBase::SetAxis(bool isVertical) {
    if (auto grid = RecieptItems->GetComponent<GridLayout>()) grid->isVertical = isVertical;
}

void UIFeedBase::InitBasket(const Sprite* sprite) {
    auto cell = RecieptItems->Cell<DragItemPrefab>(0);
    cell->Init(sprite, Target()->EntityData()->Category(), false, true, -1, false);
}

void UIFeedBase::InitTool(const ItemData* tool) {
    auto cell = RecieptItems->Cell<ReceipeItem>(0);
    cell->Init(IconOf(tool->icon), Target(), nullptr, true, tool->id, true);
}

// ---- Targets ----

void UIFeedBase::SetTargets(EntityBase* entity) {
    targets = {entity};
}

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

std::vector<Vector3> UIFeedBase::GetPosition(int count) {
    if (count == 1) return {{45, 5, 0}};
    return {{40, 45, 0}, {0, -60, 0}};
}

SceneObject* UIFeedBase::GetItemObject(const ItemData* item, bool returnFirstIfNotFound) {
    Ref<UIFeedBase> window = CurrentFeedWindow;
    if (!window) return nullptr;
    int id = item ? item->id : -1;
    SceneObject* first = nullptr;
    for (const Ref<SceneObject>& object : window->RecieptItems->ActiveElements()) {
        auto cell = object->GetComponent<DragItemPrefab>();
        // One that waits for a level has that for its id.
        if (!cell->Active) continue;
        if (cell->ItemId() == id) return object;
        if (!first) first = object;
    }
    return returnFirstIfNotFound ? first : nullptr;
}

EntityBase* UIFeedBase::EntityOf(const SceneObject* object) {
    // A bubble over a building means the building.
    auto view = object ? object->GetComponentInParent<EntityView>() : nullptr;
    return view ? view->Entity.Get() : nullptr;
}

UIFeedBase::Recipe UIFeedBase::FindRecipe(const EntityBase* entity, int itemId) {
    auto settings = entity ? entity->GetSettings<ComponentJobQueueSettings>() : nullptr;
    if (!settings) return nullptr;
    Recipe recipe = settings->GetRecipe(itemId);
    return recipe ? recipe : settings->GetRecipeByComponent(itemId);
}

// ---- The line that leads from one target to the next ----

void UIFeedBase::ShowGuideLine(bool isHarvest) {
    std::vector<Vector3> open;
    for (ComponentJobQueueData* queue : TargetJobs()) {
        if (isHarvest ? queue->GotDrop() : !queue->GotJob())
            open.push_back(queue->Entity()->ViewObjectWorldPosition());
    }
    if (open.empty()) return Close(true);
    if (open.size() == 1) return;
    const Vector3 first = Target()->ViewObjectWorldPosition();
    std::erase(open, first);
    Ref<GameCamera> camera = GameCamera::instance();
    std::vector<Vector3> points{first};
    Vector3 last = first, back;
    while (!open.empty() && int(points.size()) < SwipeLineMaxEntities) {
        // The nearest, but rather straight on than back.
        auto next = std::ranges::min_element(open, {}, [&](const Vector3& place) {
            Vector3 way = place - last;
            return way.Length() + 25 * Vector3::Dot(back, way.Normalised());
        });
        back = (last - *next).Normalised();
        last = *next;
        open.erase(next);
        if ((last - first).SquaredLength() <= camera->zoom() * 400) points.push_back(last);
    }
    LineDrawer->points = Extensions::SmoothBezier(points, 0.5f, 3);
    Vector3 towardsCamera = camera->GetObject()->Rotation() * Vector3::Forward() * -2;
    for (Vector3& point : LineDrawer->points) point += towardsCamera;
    LineDrawer->SetEnabled(true);
    StartRoutine(this, DrawerShow(), "DrawerShow");
}

void UIFeedBase::HideGuideLine() {
    if (!LineDrawer) return;
    StopRoutines(this, "DrawerShow");
    LineDrawer->SetEnabled(false);
}

// It grows from the first target to the last and fades, over and over.
Routine UIFeedBase::DrawerShow() {
    LineDrawer->pictureScale = 0;
    co_await Seconds(0.2);
    while (true) {
        for (float t = 0.001f; t < 1; t += Time::Delta() / 2) {
            LineDrawer->pictureScale = 1 / t;
            co_await NextFrame();
        }
        for (float t = 1; t > 0; t -= Time::Delta() * 1.5f) {
            LineDrawer->pictureScale = t;
            co_await NextFrame();
        }
    }
}

// ---- A cell is dragged over the town ----

void UIFeedBase::ReciepeDragStart(int id) {
    CollectedItem.clear();
    isDragging = true;
    if (GetObject()->IsActiveInScene()) StartRoutine(this, DragHandlerRoutine(id));
}

Routine UIFeedBase::DragHandlerRoutine(int id) {
    Vector2 last = Pointer::Position();
    while (isDragging && !Pointer::Fingers().empty()) {
        // On a slow device a quick finger passes several fields in one frame.
        Vector2 way = Pointer::Position() - last;
        int steps = 1 + int(way.Length() / strokeStep);
        GameCamera::Objects met;
        for (int i = 1; i <= steps; ++i) Meet(last + way * (float(i) / float(steps)), id, met);
        last += way;
        co_await NextFrame();
    }
}

void UIFeedBase::Meet(Vector2 point, int id, GameCamera::Objects& met) {
    Ref<GameCamera> camera = GameCamera::instance();
    Ray ray = camera->camera()->ScreenRay(point);
    GameCamera::Objects objects;
    if (UseMultiraycast()) {
        objects = camera->GetScreenPointObjects(ray);
    } else {
        objects.emplace_back(camera->GetScreenPointObject(ray, 0));
    }
    for (std::size_t i = objects.size(); i-- > 0 && isDragging;) {
        if (!objects[i] || Extensions::Contains(met, objects[i])) continue;
        met.push_back(objects[i]);
        DragHandle(objects[i], id);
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
    return Extensions::Contains(CollectedItem, entity);
}

// ---- Jobs that are paid together ----

void UIFeedBase::StartQueueAdd(EntityBase* entity, const Sprite* icon) {
    if (Extensions::Contains(startQueue, entity)) return;
    startQueue.emplace_back(entity);
    if (!loadBubble) return;
    auto bubble = Bubbles::MakeBubble<IconBubble>(loadBubble);
    if (!bubble) return;
    bubble->Set(icon, {});
    Bubbles::ShowCustom(entity->BubbleNode(), startGroup, 2, {bubble});
}

void UIFeedBase::StartQueueJobStart(int recipeId) {
    ItemList price;
    std::vector<std::pair<Ref<EntityBase>, Recipe>> waiting;
    for (const Ref<EntityBase>& entity : startQueue) {
        Recipe recipe = FindRecipe(entity, recipeId);
        if (!recipe) continue;
        price.insert(price.end(), recipe->Components.begin(), recipe->Components.end());
        waiting.emplace_back(entity, recipe);
    }
    if (waiting.empty()) return;
    Payment::Pay(
        PlayerItems::SumUp(price), StatisticTag::RECIPE,
        [waiting] {
            // Some may be gone, or busy by now.
            for (const auto& [entity, recipe] : waiting) {
                Payment::BeginPaid(recipe->Components, StatisticTag::RECIPE,
                                   [&entity, &recipe] { return StartPaidJob(entity, recipe); });
            }
        },
        {}, waiting.front().first->ViewGameObject());
}

void UIFeedBase::StartQueueClear() {
    for (const Ref<EntityBase>& entity : startQueue) {
        if (entity && loadBubble) Bubbles::Hide(entity->BubbleNode(), startGroup);
    }
    startQueue.clear();
}

// ---- The panel ----

void UIFeedBase::ShowPanel() {
    ShowArrow(true);
    StartAnim();
    if (panel) panel->SetActive(true);
}

void UIFeedBase::ShowArrow(bool isVisible) {
    if (arrowAnimation) arrowAnimation->GetObject()->SetActive(isVisible);
}

void UIFeedBase::StartAnim() {
    StopRoutines(this, "UpdateAnimation");
    if (arrowAnimation) StartRoutine(this, UpdateAnimation(), "UpdateAnimation");
}

Routine UIFeedBase::UpdateAnimation() {
    while (true) {
        arrowAnimation->CrossFade("Start", 0, -1, 0);
        co_await Seconds(animDelay);
    }
}

void UIFeedBase::HidePanel() {
    if (panel) panel->SetActive(false);
}

void UIFeedBase::HidePanelAndItems() {
    HidePanel();
    ShowArrow(false);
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

void UIFeedBase::CancelDrag() {
    isDragging = false;
    std::vector<Ref<SceneObject>> cells = RecieptItems->ActiveElements();
    for (const Ref<SceneObject>& cell : cells) cell->GetComponent<DragItemPrefab>()->CancelDrag();
}

void UIFeedBase::OnClose() {
    HideGuideLine();
    CancelDrag();
    // What was put away for a drag doesn't come back.
    if (panel && !panel->IsActive()) RecieptItems->Clear();
    WindowBase::Close<UIProgressInterface>();
    CurrentFeedWindow = nullptr;
    GameCamera::OnScrollBegin.Remove(this, &UIFeedBase::OnScrollBegin);
    UIEventManager::onReciepeDragStart.Remove(this, &UIFeedBase::ReciepeDragStart);
    UIEventManager::onReciepeDragEnd.Remove(this, &UIFeedBase::ReciepeDragEnd);
    StartQueueClear();
    Unsubscribe();
    float zoom = std::exchange(originalZoom, -1);
    if (Ref<GameCamera> camera = GameCamera::instance(); camera && zoom >= 0) camera->Zoom(zoom);
    WindowBase::OnClose();
}

// What it shows fades away with it. Without a clip this comes before OnClose.
void UIFeedBase::OnAnimatorFinish() {
    CancelDrag();
    RecieptItems->Clear();
    HidePanel();
}
