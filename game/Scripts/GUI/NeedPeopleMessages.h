#pragma once

#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class Image;
class Label;
class Sprite;

// Says that workers are missing, or that no more people can live here, and what to build against it.
class NeedPeopleMessages : public WindowBase {
public:
    Ref<Button> closeButton;
    Ref<Button> okButton;
    Ref<Label> titleText;
    Ref<Label> desText;
    Ref<Image> peopleImage;
    Ref<Image> houseImage;
    // What to build: when no more people can live here, and when workers are missing.
    std::vector<const Sprite*> houseSprite;

    static Ref<NeedPeopleMessages> Instance() { return current; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // As soon as nothing is in the way, together with the shop. `max` speaks of the limit.
    void Show(bool max);

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void InitWork() { Init(false); }
    void InitMax() { Init(true); }
    void Init(bool max);
    void CloseByButton() { Close(); }

    RoutineHandle waiting;
    inline static ::Instance<NeedPeopleMessages> current;
};
