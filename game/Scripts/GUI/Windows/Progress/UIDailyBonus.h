#pragma once

#include "engine/base/Static.h"
#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Localization/StringLocale.h"

class Button;
class EntityDaily;
class GUIList;
class Label;

// What the chest of the day holds today and on the days to come. Closing the window takes today's reward.
class UIDailyBonus : public WindowBase {
public:
    Ref<GUIList> daysList;
    Ref<Button> takeButton;
    Ref<Button> closeButton;
    StringLocale messageTake{"daily_text"};
    StringLocale messageComplete{"daily_text_complete"};
    Ref<Label> descriptionText;

    static Ref<UIDailyBonus> Instance() { return instance; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    using WindowBase::Open;
    bool Open(EntityBase* entity) override;

protected:
    bool TryOpen() override;
    void OnOpen() override;
    void OnClose() override;

private:
    void LoadData();
    void CollectAll();

    inline static ::Instance<UIDailyBonus> instance;
    Ref<EntityDaily> entityDaily;
};
