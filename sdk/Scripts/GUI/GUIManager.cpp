#include "sdk/Scripts/GUI/GUIManager.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"
#include "game/Scripts/FarmBarn/FarmBarnAnimatorsController.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "sdk/Examples/BannerRouter/QuitWindow.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Drawing/Materials.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Entities/ItemTableController.h"
#include "sdk/Scripts/GUI/MenuBase.h"
#include "sdk/Scripts/GUI/WindowBackground.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/Road/UIRoadEditInterface.h"
#include "sdk/Scripts/Quests/QuestReward.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/Players.h"

namespace {
::Instance<GUIManager> instance;
}

Ref<GUIManager> GUIManager::Instance() {
    return instance;
}

void GUIManager::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("BehaviourLinks", BehaviourLinks)("EntityLinks", EntityLinks)("CategoryLinks", CategoryLinks);
}

// ---- Start-up ----

void GUIManager::OnWake() {
    if (!instance.TakeIfNone(this)) {
        Log::Error("There is another GUIManager; the first one stays");
        SetEnabled(false);
        return;
    }
    StartRoutine(this, Init());
}

// All elements are active for a frame while they prepare themselves; nobody shall see that.
Routine GUIManager::Init() {
    Canvas = GetComponent<::Canvas>();
    if (Canvas) Canvas->SetEnabled(false);
    WindowBase::InitElements(this);
    MenuBase::InitElements(this);
    ScreenBase::InitElements(this);
    co_await Seconds(0.1);
    if (Canvas) Canvas->SetEnabled(true);
}

void GUIManager::OnEnabled() {
    ::Player::OnBeforeLoad.Add(this, &GUIManager::OnLoad);
    EntityBase::OnEntityCreate.Add(this, &GUIManager::OnEntityCreate);
    TableItem::OnClick.Add(this, &GUIManager::ItemClick);
    FarmBarnAnimator::OnClick.Add(this, &GUIManager::AnimatorClick);
}
void GUIManager::OnDisabled() {
    ::Player::OnBeforeLoad.Remove(this, &GUIManager::OnLoad);
    EntityBase::OnEntityCreate.Remove(this, &GUIManager::OnEntityCreate);
    TableItem::OnClick.Remove(this, &GUIManager::ItemClick);
    FarmBarnAnimator::OnClick.Remove(this, &GUIManager::AnimatorClick);
}

void GUIManager::OnLoad(Player* player, bool firstLoad) {
    if (!firstLoad && player->IsCurrent()) CloseAllWindows(true);
}

// ---- Lookups ----

std::vector<WindowBase*> GUIManager::GetWindows(const ClassInfo& type) {
    std::vector<WindowBase*> found;
    for (WindowBase* window : WindowBase::Existing()) {
        if (window->GetClass().IsA(type)) found.push_back(window);
    }
    return found;
}

WindowBase* GUIManager::GetOpened(const std::vector<const ClassInfo*>& types) {
    std::vector<WindowBase*> opened = WindowBase::Opened();
    for (const ClassInfo* type : types) {
        auto newest = std::find_if(opened.rbegin(), opened.rend(), [type](const WindowBase* window) {
            return window->GetClass().IsA(*type);
        });
        if (newest != opened.rend()) return *newest;
    }
    return nullptr;
}

bool GUIManager::IsWindowOpened(bool any, const std::vector<const ClassInfo*>& types) {
    if (types.empty()) return true;
    auto isOpened = [](const ClassInfo* type) { return GetOpened({type}) != nullptr; };
    return any ? std::any_of(types.begin(), types.end(), isOpened)
               : std::all_of(types.begin(), types.end(), isOpened);
}

bool GUIManager::AnyWindowsOpened(bool ignorePopups, bool ignoreDrag) {
    if (!MenuBase::Opened().empty()) return true;
    if (!ignoreDrag && Map::IsDragging()) return true;
    for (const WindowBase* window : WindowBase::Opened()) {
        bool isIgnored =
            window->Has(WindowSettings::Secondary) || (ignorePopups && window->Has(WindowSettings::Popup));
        if (!isIgnored) return true;
    }
    return false;
}

bool GUIManager::IsRoadEditing() {
    return IsWindowOpened<UIRoadEditInterface>();
}

// ---- The opening queue ----

void GUIManager::QueueOpening(WindowBase* window, QueueIgnore ignore) {
    CallInQueue(
        [window = Ref(window)] {
            if (window) window->Open();
        },
        ignore);
}

void GUIManager::QueueOpening(WindowBase* window, EntityBase* entity, QueueIgnore ignore) {
    CallInQueue(
        [window = Ref(window), entity = Ref(entity)] {
            if (window && entity) window->Open(entity.Get());
        },
        ignore);
}

void GUIManager::CallInQueue(Action action, QueueIgnore ignore) {
    if (!instance) return;
    instance->windowOpen.push_back({std::move(action), ignore});
    instance->ListenForQueue(false);
    instance->ListenForQueue(true);
    instance->CheckQueue();
}

void GUIManager::ListenForQueue(bool isListening) {
    Ref<Map> map = Map::instance();
    if (isListening) {
        OnWindowClosed().Add(this, &GUIManager::CheckAfterClose);
        if (map) map->onObjectDeselect.Add(this, &GUIManager::CheckAfterDeselect);
        GameCamera::OnUpdateRestrictions.Add(this, &GUIManager::CheckQueue);
    } else {
        OnWindowClosed().Remove(this, &GUIManager::CheckAfterClose);
        if (map) map->onObjectDeselect.Remove(this, &GUIManager::CheckAfterDeselect);
        GameCamera::OnUpdateRestrictions.Remove(this, &GUIManager::CheckQueue);
    }
}

void GUIManager::CheckQueue() {
    if (!checkerRoutine.IsRunning()) checkerRoutine = StartRoutine(this, CheckRoutine());
}

Routine GUIManager::CheckRoutine() {
    co_await Seconds(0.05);
    // What makes room from now on may do so for those that were passed over.
    checkerRoutine = {};
    for (std::size_t i = 0; i < windowOpen.size();) {
        QueueIgnore ignore = windowOpen[i].ignore;
        bool isForbidden = !ignore.restrictions && GameCamera::IsRestricted(GameCamera::Restrictions::UI);
        if (isForbidden || AnyWindowsOpened(ignore.popup, ignore.drag)) {
            ++i;
            continue;
        }
        Action action = std::move(windowOpen[i].Act);
        windowOpen.erase(windowOpen.begin() + std::ptrdiff_t(i));
        if (action) Hooks::Guard("A queued window", this, action);
    }
    if (windowOpen.empty()) ListenForQueue(false);
}

// ---- Opening and closing ----

void GUIManager::CloseAllWindows(bool forced) {
    if (forced && instance) instance->wayBack = {};
    CloseAllWindowsEvent();
    std::vector<WindowBase*> opened = WindowBase::Opened();
    for (auto window = opened.rbegin(); window != opened.rend(); ++window) {
        if (!(*window)->IsAlive() || !(*window)->IsOpened()) continue;
        if (forced || !(*window)->Has(WindowSettings::ManualCloseOnly)) (*window)->Close();
    }
    if (WindowBase::Opened().empty()) WindowBackground::Close();
}

void GUIManager::KeepWork(const Action& open) {
    Ref<WindowBase> work;
    Action way;
    for (WindowBase* window : WindowBase::Opened()) {
        Action found = window->WayBack();
        if (!found) continue;
        work = window;
        way = std::move(found);
    }
    open();
    // Where nothing could open the player is still at his work.
    if (!instance || !work || work->IsOpened()) return;
    instance->wayBack = std::move(way);
    auto comeBack = [] {
        if (GameCamera::IsRestricted(GameCamera::Restrictions::UI)) instance->wayBack = {};
        ResumeWork();
    };
    CallInQueue(comeBack, {.restrictions = true});
}

void GUIManager::ResumeWork() {
    Action way = instance ? std::exchange(instance->wayBack, {}) : Action();
    if (way) way();
}

void GUIManager::OpenScreen(ScreenBase* screen) {
    if (!screen) return;
    for (ScreenBase* other : ScreenBase::Opened()) {
        if (other != screen) other->Close();
    }
    screen->Open();
}

const GUILink* GUIManager::FindLink(const EntityBase* entity) const {
    auto search = [entity](const auto& links) -> const GUILink* {
        for (const GUILink& link : links) {
            if (link.IsMatched(entity)) return &link;
        }
        return nullptr;
    };
    if (const GUILink* link = search(BehaviourLinks)) return link;
    if (const GUILink* link = search(EntityLinks)) return link;
    return search(CategoryLinks);
}

bool GUIManager::OpenEntityInterface(EntityBase* entity) {
    const GUILink* link = instance ? instance->FindLink(entity) : nullptr;
    if (!link || !link->Type.Type()) return false;
    WindowBase* window = GetWindow(*link->Type.Type());
    return window && window->Open(entity);
}

// A tap that nobody else has taken opens the entity's window.
void GUIManager::OnEntityCreate(EntityBase* entity) {
    if (!entity->GetPlayer()->IsCurrent()) return;
    const GUILink* link = FindLink(entity);
    auto data = entity->GetData<ComponentMapObjectData>();
    if (link && link->Type.Type() && data) AssignWindow(data, *link->Type.Type());
}

// A tap on part of a building counts as one on the building.
void GUIManager::ForwardTap(const SceneObject* part, EntityBase* entity) {
    GameCamera::instance()->Show(part->Position());
    auto data = entity ? entity->GetData<ComponentMapObjectData>() : nullptr;
    if (data) data->OnObjectSelect();
}

void GUIManager::ItemClick(TableItem* icon) {
    ForwardTap(icon->GetObject(), icon->Owner->View->Entity);
}

void GUIManager::AnimatorClick(FarmBarnAnimator* member) {
    ForwardTap(member->GetObject(), member->Owner ? member->Owner->Farm() : nullptr);
}

void GUIManager::AssignWindow(ComponentMapObjectData* data, const ClassInfo& windowType) {
    data->OnSelectSecond.Add(data, [data, &windowType](bool isCurrent) {
        WindowBase* window = isCurrent && instance ? GetWindow(windowType) : nullptr;
        if (window) window->Open(data->Entity().Get());
    });
}

void GUIManager::Update() {
    if (Keys::WasPressed("Escape")) OnBack();
}

void GUIManager::OnBack() {
    // Who closes a small window, such as the shop or a hint, doesn't want to leave the game.
    bool isBusy = AnyWindowsOpened(true, false) || !WindowBase::Opened().empty();
    // Closing its window would put down what the player holds, and pay for it.
    if (Map::IsDragging() && Map::instance()->DragCancel()) Map::instance()->OnEmptySpace();
    CloseAllWindows(true);
    if (isBusy) return;
    ::Player::Active() == ::Player::Current() ? QuitWindow::Show(true) : Players::ReturnHome();
}

void GUIManager::ToggleSpriteMode(const std::vector<Ref<Image>>& sprites, SpriteMode mode) {
    bool additive = mode == SpriteMode::Additive;
    for (const Ref<Image>& image : sprites) {
        if (!image) continue;
        bool isLate =
            image->material && (image->material == Materials::Get(MaterialType::UIPostDraw) ||
                                image->material == Materials::Get(MaterialType::UIPostDrawAdditive));
        MaterialType type = isLate ? (additive ? MaterialType::UIPostDrawAdditive : MaterialType::UIPostDraw)
                                   : (additive ? MaterialType::UIAdditive : MaterialType::UINormal);
        image->material = Materials::Get(type);
    }
}

void GUIManager::SetupRewardList(const std::vector<Ref<Label>>& labels, const std::vector<Ref<Image>>& icons,
                                 const std::vector<std::shared_ptr<QuestReward>>& rewards) {
    for (std::size_t i = 0; i < labels.size(); ++i) {
        bool isShown = i < rewards.size() && rewards[i]->visibility != QuestRewardVisibility::Hidden;
        labels[i]->GetObject()->SetActive(isShown);
        icons[i]->GetObject()->SetActive(isShown);
        if (!isShown) continue;
        labels[i]->text = std::to_string(rewards[i]->itemCount);
        icons[i]->sprite = rewards[i]->Data() ? rewards[i]->Data()->icon : nullptr;
    }
}
