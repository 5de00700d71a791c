#pragma once

#include <functional>

#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Items/Item.h"

class Button;
class Image;
class Label;

// Open while the player lays a road or a footpath: it shows the price, and ends the edit.
class UIRoadEditInterface : public WindowBase {
public:
    using Action = std::function<void()>;

    Ref<Button> CancelButton;
    Ref<Button> ConfirmButton;
    Ref<Label> PaymentText;
    Ref<Image> priceImage;

    void Fields(FieldVisitor& fields) override;
    // Whoever ends the edit also closes the window.
    void Init(Action onConfirm, Action onCancel);
    void UpdateText(const SharedItem& price);

protected:
    void OnOpen() override;
    void OnClose() override;
};
