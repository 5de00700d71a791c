#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/Components/EntityJob.h"

class Button;
class ComponentJobQueueData;
class GUIList;
class Image;
class Label;

// What a workshop makes now, what follows, and the places that are left.
class TaskPanel : public Component {
public:
    Ref<Button> SpeedUpButton;
    Ref<Label> titleText;
    Ref<Image> CurrentJobImage;
    Ref<Label> CurrentJobCountText;
    Ref<Label> TimerText;
    Ref<Label> EmptyText;
    Ref<Label> boostPrice;
    Ref<GUIList> SlotItemsList;
    Ref<Image> SpeedupPriceIcon;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    void Open();
    void Close();
    void Init(ComponentJobQueueData* queue);
    void Refresh();
    void SpeedUp();
    void BuySlot();

private:
    // Offers the next place, behind the others.
    void InitSlotUp(int place);
    Routine Timer();
    void SetTimer();
    void RefreshTimer();

    Ref<ComponentJobQueueData> _jobData;
    SharedJob shownJob;
    RoutineHandle timer;
    int lastPrice = -1;
};
