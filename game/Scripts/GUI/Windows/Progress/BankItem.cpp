#include "game/Scripts/GUI/Windows/Progress/BankItem.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "sdk/Scripts/Bank/Bank.h"
#include "sdk/Scripts/Bank/StoreService.h"
#include "sdk/Scripts/Bank/VirtualGood.h"

void BankItem::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("typeImage", typeImage)("itemImage", itemImage)("badgePlace", badgePlace);
    fields("countText", countText)("priceText", priceText)("button", button);
}

void BankItem::OnWake() {
    button->onClick.Add(this, &BankItem::OnClick);
}

void BankItem::Init(int newId, const VirtualGood* bundle, const Sprite* type, const Sprite* picture,
                    const SceneObject* badgeTemplate, const std::string& price, int amount) {
    id = newId;
    good = bundle;
    typeImage->sprite = type;
    itemImage->sprite = picture;
    itemImage->GetObject()->SetLocalPosition({});
    if (badge) Destroy(badge);
    badge = badgeTemplate ? badgeTemplate->Copy(badgePlace) : nullptr;
    priceText->text = price;
    button->SetUsable(StoreService::Get() != nullptr);
    countText->text = std::to_string(amount);
}

void BankItem::OnClick() {
    Bank::Buy(good);
}
