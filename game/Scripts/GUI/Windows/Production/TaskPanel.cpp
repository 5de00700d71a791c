#include "game/Scripts/GUI/Windows/Production/TaskPanel.h"

#include <utility>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/interface/WidgetGroup.h"
#include "game/Scripts/GUI/Windows/Production/TaskItem.h"
#include "game/Scripts/GUI/Windows/Progress/UIBank.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void TaskPanel::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("SpeedUpButton", SpeedUpButton)("titleText", titleText)("CurrentJobImage", CurrentJobImage);
    fields("CurrentJobCountText", CurrentJobCountText)("TimerText", TimerText)("EmptyText", EmptyText);
    fields("boostPrice", boostPrice)("SlotItemsList", SlotItemsList)("SpeedupPriceIcon", SpeedupPriceIcon);
}

void TaskPanel::OnEnabled() {
    GamePricing::PriceCalculationModified.Add(this, &TaskPanel::RefreshTimer);
}

void TaskPanel::OnDisabled() {
    GamePricing::PriceCalculationModified.Remove(this, &TaskPanel::RefreshTimer);
}

void TaskPanel::Open() {
    lastPrice = -1;
    shownJob = nullptr;
    SpeedUpButton->onClick.Clear();
    SpeedUpButton->onClick.Add(this, &TaskPanel::SpeedUp);
    GetObject()->SetActive(true);
}

void TaskPanel::Close() {
    SpeedUpButton->onClick.Clear();
    GetObject()->SetActive(false);
    _jobData = nullptr;
}

void TaskPanel::Refresh() {
    if (_jobData) Init(_jobData);
}

void TaskPanel::Init(ComponentJobQueueData* queue) {
    SlotItemsList->Clear();
    _jobData = queue;
    SharedJob current = queue->GetCurrentJob();
    bool isWorking = current != nullptr;
    // Who was about to hurry the job before doesn't mean this one.
    SharedJob before = std::exchange(shownJob, current);
    if (before && before != current) SpeedUpButton->GetComponent<WidgetGroup>()->IgnoreQuickTap();
    SpeedUpButton->GetObject()->SetActive(isWorking);
    CurrentJobImage->GetObject()->SetActive(isWorking);
    CurrentJobCountText->GetObject()->SetActive(isWorking && current->Count > 1);
    TimerText->GetObject()->SetActive(isWorking);
    EmptyText->GetObject()->SetActive(!isWorking);
    if (isWorking) {
        CurrentJobImage->sprite = current->AsItem ? current->AsItem->icon : nullptr;
        CurrentJobCountText->text = "x" + std::to_string(current->Count);
        timer.Stop();
        if (GetObject()->IsActiveInScene()) timer = StartRoutine(this, Timer());
    }
    const auto& jobs = queue->GetJobs();
    int places = std::max(queue->GetQueueSlots(), int(jobs.size())) - 1;
    for (int i = 0; i < places; ++i) {
        const ItemData* item = i + 1 < int(jobs.size()) ? jobs[std::size_t(i) + 1]->AsItem : nullptr;
        SlotItemsList->Cell<TaskItem>(i)->Init(item ? item->icon : nullptr);
    }
    titleText->text = Extensions::CapitalLocalize(queue->Entity()->EntityData()->name);
    InitSlotUp(std::max(places, 0));
}

void TaskPanel::InitSlotUp(int place) {
    int price = _jobData->SlotPrice(_jobData->GetQueueSlots() + 1);
    if (price <= 0) return;
    SlotItemsList->Cell<TaskItem>(place)->Init([this] { BuySlot(); }, price);
}

Routine TaskPanel::Timer() {
    while (_jobData && _jobData->GotJob()) {
        SetTimer();
        co_await Seconds(1);
    }
    TimerText->GetObject()->SetActive(false);
}

void TaskPanel::RefreshTimer() {
    if (_jobData && _jobData->GotJob()) SetTimer();
}

void TaskPanel::SetTimer() {
    int left = _jobData->GetCurrentJob()->Timer();
    TimerText->GetObject()->SetActive(left > 0);
    TimerText->text = Clocks::SecToTime(float(left));
    int price = GamePricing::SpeedUpPrice(_jobData);
    if (price == lastPrice) return;
    lastPrice = price;
    boostPrice->text = price <= 0 ? Extensions::Localize("free") : std::to_string(price);
    SpeedupPriceIcon->GetObject()->SetActive(price > 0);
}

void TaskPanel::SpeedUp() {
    if (!_jobData || !_jobData->GotJob()) return;
    SharedJob job = _jobData->GetCurrentJob();
    Payment::Pay(
        Item::Gems(GamePricing::SpeedUpPrice(_jobData)), StatisticTag::RECIPE_SPEEDUP,
        [self = Ref<TaskPanel>(this), queue = _jobData, job] {
            // Only what was paid for.
            if (queue && queue->GetCurrentJob() == job) queue->DoCurrentJob();
            if (self) self->Refresh();
        },
        {}, _jobData->Entity()->ViewGameObject());
}

void TaskPanel::BuySlot() {
    if (!_jobData) return;
    if (_jobData->SlotPurchase()) {
        Refresh();
    } else {
        UIBank::ShowPage(Item::GemId(), StatisticTag::SLOTBUY);
    }
}
