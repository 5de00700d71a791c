#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/motion/Easing.h"
#include "game/Scripts/GUI/MainSlider.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Progress/UIBank.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Entities/Components/NextProducer.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Plugins/AdsZelmik.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void UIProgressInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("titleText", titleText)("slider", slider)("timeText", timeText)("speedUpButton", speedUpButton);
    fields("priceIcon", priceIcon)("priceText", priceText)("massSpeedupPanel", massSpeedupPanel);
    fields("massSpeedupIcon", massSpeedupIcon)("massSpeedupCount", massSpeedupCount);
    fields("massSpeedUpButton", massSpeedUpButton)("massPriceIcon", massPriceIcon);
    fields("massPriceText", massPriceText)("videoSpeedUpButton", videoSpeedUpButton);
    fields("massSpeedupEffect", massSpeedupEffect)("maxAddSpeedup", maxAddSpeedup);
}

void UIProgressInterface::OnWake() {
    WindowBase::OnWake();
    speedUpButton->onClick.Add(this, [this] { SpeedUp(false); });
    massSpeedUpButton->onClick.Add(this, [this] { SpeedUp(true); });
    videoSpeedUpButton->onClick.Add(this, &UIProgressInterface::WatchVideo);
}

// ---- Jobs ----

bool UIProgressInterface::Open(EntityBase* entity) {
    auto queue = entity ? entity->GetData<ComponentJobQueueData>() : nullptr;
    return queue && Open(Queues{queue});
}

bool UIProgressInterface::Open(const Queues& jobs) {
    Reset();
    jobsData.assign(jobs.begin(), jobs.end());
    bool isVideoReady = AdsZelmik::RewardVideoReady(AdTag::speedup);
    if (isVideoReady && int(jobsData.size()) > maxAddSpeedup) jobsData.resize(std::size_t(maxAddSpeedup));
    RefreshFirstJob();
    if (!firstJob || (!IsOpened() && !WindowBase::Open())) {
        Log::Info("No job data found");
        Close(true);
        Reset();
        return false;
    }
    IgnoreQuickTap();
    const EntityData* row = firstJob->Entity()->EntityData();
    const ItemData* product = firstJob->GetCurrentJob()->AsItem;
    bool isField = row->Category() == EntityCategory::Farm && product;
    titleText->GetObject()->SetActive(true);
    titleText->text = Extensions::CapitalLocalize(isField ? product->name : row->name);
    massSpeedupIcon->sprite = row->icon;
    speedUpButton->GetObject()->SetActive(true);
    massSpeedUpButton->GetObject()->SetActive(!isVideoReady);
    videoSpeedUpButton->GetObject()->SetActive(isVideoReady);
    RefreshTimer();
    return true;
}

UIProgressInterface::Queues UIProgressInterface::Living() const {
    Queues living;
    for (const Ref<ComponentJobQueueData>& queue : jobsData) {
        if (queue && queue->Entity()) living.push_back(queue);
    }
    return living;
}

std::vector<EntityBase*> UIProgressInterface::GetTargets() const {
    std::vector<EntityBase*> entities;
    for (ComponentJobQueueData* queue : Living()) entities.push_back(queue->Entity());
    return entities;
}

void UIProgressInterface::RefreshFirstJob() {
    Ref<ComponentJobQueueData> before = std::exchange(firstJob, nullptr);
    Queues living = Living();
    bool isAnimal =
        !living.empty() && living.front()->Entity()->EntityData()->Category() == EntityCategory::Animal;
    for (ComponentJobQueueData* queue : living) {
        if (!queue->GotJob()) continue;
        // Of animals the one that is done next, of others the first.
        bool isSooner =
            isAnimal && firstJob && queue->GetCurrentJob()->Timer() <= firstJob->GetCurrentJob()->Timer();
        if (!firstJob || isSooner) firstJob = queue;
    }
    if (before == firstJob) return;
    if (before) {
        before->OnProduceUpdate.Remove(this, &UIProgressInterface::JobUpdate);
        before->OnProduceBegin.Remove(this, &UIProgressInterface::JobBegin);
        before->OnProduceFinish.Remove(this, &UIProgressInterface::JobFinish);
    }
    if (!firstJob) return;
    firstJob->OnProduceUpdate.Add(this, &UIProgressInterface::JobUpdate);
    firstJob->OnProduceBegin.Add(this, &UIProgressInterface::JobBegin);
    firstJob->OnProduceFinish.Add(this, &UIProgressInterface::JobFinish);
}

void UIProgressInterface::JobBegin(ComponentJobQueueData* queue, SharedJob job) {
    if (queue != firstJob || !job) return;
    IgnoreQuickTap();
    RefreshFirstJob();
    RefreshTimer();
}

void UIProgressInterface::JobUpdate(ComponentJobQueueData* queue, SharedJob job) {
    if (queue == firstJob) SetProgress(job->Timer(), false);
}

void UIProgressInterface::JobFinish(ComponentJobQueueData* queue, SharedJob) {
    if (queue != firstJob) return;
    SetProgress(0, true);
    Close(true);
}

void UIProgressInterface::RefreshTimer() {
    if (!firstJob || !firstJob->GotJob()) return;
    SharedJob job = firstJob->GetCurrentJob();
    max = std::max(job->Length, job->Timer());
    SetProgress(job->Timer(), true);
}

// ---- Any time ----

bool UIProgressInterface::Open(std::int64_t finishTime, int length, const std::string& name, Action speedUp,
                               PriceSource price) {
    Reset();
    if (finishTime < Clocks::time || (!IsOpened() && !WindowBase::Open())) return false;
    IgnoreQuickTap();
    titleText->GetObject()->SetActive(!name.empty());
    titleText->text = name;
    speedUpButton->GetObject()->SetActive(speedUp != nullptr);
    videoSpeedUpButton->GetObject()->SetActive(false);
    onSpeedUp = std::move(speedUp);
    speedUpPrice = std::move(price);
    endTime = finishTime;
    max = length;
    SetProgress(int(finishTime - Clocks::time), true);
    StartRoutine(this, CountDown(finishTime));
    return true;
}

Routine UIProgressInterface::CountDown(std::int64_t finishTime) {
    co_await NextFrame();
    while (Clocks::time < finishTime) {
        SetProgress(int(finishTime - Clocks::time), false);
        co_await Seconds(1);
    }
    Close(true);
}

// ---- What it shows ----

void UIProgressInterface::SetProgress(int seconds, bool isInstant) {
    timeText->text = Clocks::SecToTime(float(seconds));
    float share = max > 0 ? float(max - seconds) / float(max) : 1;
    if (isInstant) {
        slider->SetValue(share);
    } else {
        slider->SetAnimated(share, 0.5f, Easing::easeInOutElastic);
    }
    int price = firstJob       ? GamePricing::SpeedUpPrice(firstJob)
                : speedUpPrice ? speedUpPrice()
                               : GamePricing::SpeedUpPrice(endTime);
    ShowPrice(price, priceIcon, priceText);
    // The others may end before the one whose time is shown.
    Queues living = Living();
    auto busy = std::ranges::count_if(living, &ComponentJobQueueData::GotJob);
    massSpeedupPanel->SetActive(busy > 1);
    massSpeedupCount->text = "x" + std::to_string(busy);
    if (busy > 1) ShowPrice(GamePricing::SpeedUpPrice(living), massPriceIcon, massPriceText);
}

void UIProgressInterface::ShowPrice(int price, SceneObject* icon, Label* text) {
    icon->SetActive(price > 0);
    text->text = price > 0 ? std::to_string(price) : Extensions::Localize("free");
}

void UIProgressInterface::HideTitle() {
    if (auto* window = GUIManager::GetWindow<UIProgressInterface>())
        window->titleText->GetObject()->SetActive(false);
}

// ---- Speeding up ----

void UIProgressInterface::SpeedUp(bool isMass) {
    Action action = onSpeedUp;
    Ref<ComponentJobQueueData> first = firstJob;
    Queues all = Living();
    Close(true);
    if (action) return action();
    if (!(isMass ? TrySpeedUp(all) : TrySpeedUp(first))) {
        UIBank::ShowPage(Item::GemId(), StatisticTag::RECIPE_SPEEDUP);
    }
}

bool UIProgressInterface::TrySpeedUp(const Queues& jobs) {
    if (jobs.empty()) return true;
    int price = GamePricing::SpeedUpPrice(jobs);
    PlayerItems& items = *Player::Current()->Items;
    SceneObject* source = jobs.front()->Entity()->ViewGameObject();
    if (price > 0 && !items.RemoveItem(Item::GemId(), price, source, StatisticTag::RECIPE_SPEEDUP))
        return false;
    DoJobs({jobs.begin(), jobs.end()});
    return true;
}

void UIProgressInterface::DoJobs(const std::vector<Ref<ComponentJobQueueData>>& jobs) {
    for (const Ref<ComponentJobQueueData>& queue : jobs) {
        if (queue && queue->GotJob()) queue->DoCurrentJob();
    }
}

void UIProgressInterface::WatchVideo() {
    // The window may show others by the end of the video.
    AdsZelmik::ShowRewardVideo(
        [this, jobs = jobsData](bool isWatched) {
            if (isWatched) {
                VideoSpeedUp(jobs);
            } else {
                SoaringText::Say(Extensions::Localize("ads_skipped"));
            }
        },
        AdTag::speedup.Value);
    Close(true);
}

void UIProgressInterface::VideoSpeedUp(const std::vector<Ref<ComponentJobQueueData>>& jobs) {
    std::vector<Vector3> places;
    Vector3 middle;
    for (const Ref<ComponentJobQueueData>& queue : jobs) {
        if (!queue || !queue->Entity()) continue;
        places.push_back(queue->Entity()->ViewObjectWorldPosition());
        middle += places.back();
    }
    if (places.empty()) return;
    DoJobs(jobs);
    middle = middle / float(places.size());
    float reach = 1;
    for (const Vector3& place : places) reach = std::max(reach, (place - middle).SquaredLength());
    float radius = std::min(std::sqrt(reach), 10.0f);
    auto play = [middle, radius, effect = massSpeedupEffect] {
        SceneObject* shown = ClickerObjectBase::PlayPuff(middle, effect);
        if (shown) shown->SetLocalScale({radius, radius, radius});
    };
    Extensions::CallTimeout(GUIManager::Instance(), play, 0.1f);
}

bool UIProgressInterface::TrySpeedUp(ComponentJobQueueData* job) {
    if (!job || !job->Entity() || !job->GotJob()) return true;
    Ref<EntityBase> entity = job->Entity();
    Ref<EntityBase> next =
        _ComponentJobQueueDataHelper::GetNextByCategory(entity, true, job->GetCurrentJob()->ID);
    if (!job->SpeedUp()) return false;
    auto map = next && next != entity ? next->GetData<ComponentMapObjectData>() : nullptr;
    if (map && next->EntityData()->Category() != EntityCategory::Clicker) map->OnObjectSelect();
    return true;
}

// ---- Opening and closing ----

void UIProgressInterface::OnOpen() {
    WindowBase::OnOpen();
    GamePricing::PriceCalculationModified.Add(this, &UIProgressInterface::RefreshTimer);
    GameCamera::OnScrollBegin.Add(this, &UIProgressInterface::OnScrollBegin);
}

void UIProgressInterface::OnScrollBegin() {
    if (!Has(WindowSettings::ManualCloseOnly)) Close();
}

void UIProgressInterface::OnClose() {
    GameCamera::OnScrollBegin.Remove(this, &UIProgressInterface::OnScrollBegin);
    GamePricing::PriceCalculationModified.Remove(this, &UIProgressInterface::RefreshTimer);
    Reset();
    WindowBase::OnClose();
}

void UIProgressInterface::Reset() {
    StopRoutines(this);
    onSpeedUp = nullptr;
    speedUpPrice = nullptr;
    jobsData.clear();
    RefreshFirstJob();
}
