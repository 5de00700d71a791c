#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "game/Scripts/GUI/Windows/ITargetedWindow.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class Image;
class Label;
class MainSlider;

// Shows how long something still takes, and finishes it for gems: the jobs of buildings, or any time.
class UIProgressInterface : public WindowBase, public ITargetedWindow {
public:
    using Queues = std::vector<ComponentJobQueueData*>;
    using Action = std::function<void()>;
    using PriceSource = std::function<int()>;

    Ref<Label> titleText;
    Ref<MainSlider> slider;
    Ref<Label> timeText;
    Ref<Button> speedUpButton;
    Ref<SceneObject> priceIcon;
    Ref<Label> priceText;
    // While several are busy.
    Ref<SceneObject> massSpeedupPanel;
    Ref<Image> massSpeedupIcon;
    Ref<Label> massSpeedupCount;
    Ref<Button> massSpeedUpButton;
    Ref<SceneObject> massPriceIcon;
    Ref<Label> massPriceText;
    // Takes the place of the one above while there is a video to watch.
    Ref<Button> videoSpeedUpButton;
    std::string massSpeedupEffect = "castSuccess";
    // That a video finishes.
    int maxAddSpeedup = 7;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    using WindowBase::Open;
    bool Open(EntityBase* entity) override;
    // False when nothing is under way there.
    bool Open(const Queues& jobs);
    // Until a second of the game clock. Without an action there is no button, without a source the price
    // follows from the time.
    bool Open(std::int64_t finishTime, int length, const std::string& name, Action speedUp,
              PriceSource price);
    std::vector<EntityBase*> GetTargets() const override;
    static void HideTitle();
    // Whether they could be paid.
    static bool TrySpeedUp(const Queues& jobs);
    static bool TrySpeedUp(ComponentJobQueueData* job);
    void VideoSpeedUp(const std::vector<Ref<ComponentJobQueueData>>& jobs);

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    Queues Living() const;
    void Reset();
    void RefreshFirstJob();
    void JobBegin(ComponentJobQueueData* queue, SharedJob job);
    void JobUpdate(ComponentJobQueueData* queue, SharedJob job);
    void JobFinish(ComponentJobQueueData* queue, SharedJob job);
    void RefreshTimer();
    // Any press on the town closes it, unless it belongs to another window.
    void OnScrollBegin();
    void SetProgress(int seconds, bool isInstant);
    static void ShowPrice(int price, SceneObject* icon, Label* text);
    Routine CountDown(std::int64_t finishTime);
    void SpeedUp(bool isMass);
    void WatchVideo();
    static void DoJobs(const std::vector<Ref<ComponentJobQueueData>>& jobs);

    std::vector<Ref<ComponentJobQueueData>> jobsData;
    // The one whose time is shown.
    Ref<ComponentJobQueueData> firstJob;
    int max = 60;
    std::int64_t endTime = 0;
    Action onSpeedUp;
    PriceSource speedUpPrice;
};
