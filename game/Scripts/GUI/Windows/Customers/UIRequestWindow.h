#pragma once

#include "sdk/Scripts/GUI/MobPicture.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class Button;

// Somebody asks for goods. The player gives them by dragging them out of their cell, however far.
class UIRequestWindow : public WindowBase {
public:
    // Closes the window; the wish stays.
    Ref<Button> waitButton;
    Ref<MobPicture> mobParent;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // For controls of the window.
    void OnRecieptEnter() { TrySell(); }

protected:
    void OnOpen() override;
    void OnClose() override;
    virtual void TrySell() = 0;

private:
    void ReciepeDragStart(int itemId);
    void ReciepeDragEnd(int id, bool isCanceled);

    Vector2 startPosition;
};
