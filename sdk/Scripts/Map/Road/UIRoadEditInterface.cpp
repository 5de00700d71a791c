#include "sdk/Scripts/Map/Road/UIRoadEditInterface.h"

#include <string>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Examples/Database/ItemData.h"

void UIRoadEditInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("CancelButton", CancelButton)("ConfirmButton", ConfirmButton);
    fields("PaymentText", PaymentText)("priceImage", priceImage);
}

void UIRoadEditInterface::Init(Action onConfirm, Action onCancel) {
    ConfirmButton->onClick.Clear();
    ConfirmButton->onClick.Add(this, std::move(onConfirm));
    CancelButton->onClick.Clear();
    CancelButton->onClick.Add(this, std::move(onCancel));
}

void UIRoadEditInterface::UpdateText(const SharedItem& price) {
    if (price->Data()) priceImage->sprite = price->Data()->icon;
    PaymentText->text = std::to_string(price->Count);
}

void UIRoadEditInterface::OnOpen() {
    PaymentText->GetObject()->SetActive(true);
}

void UIRoadEditInterface::OnClose() {
    PaymentText->GetObject()->SetActive(false);
}
