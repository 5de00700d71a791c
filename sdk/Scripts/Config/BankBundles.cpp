#include "sdk/Scripts/Config/BankBundles.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/device/Preferences.h"
#include "sdk/Scripts/Bank/VirtualGood.h"

Ref<BankBundles> BankBundles::instance;

void BankBundles::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("savedList", savedList);
}

void BankBundles::OnWake() {
    instance = this;
}

VirtualGood* BankBundles::getBySKU(const std::string& sku) {
    if (!instance) return nullptr;
    for (const Ref<VirtualGood>& good : instance->savedList) {
        if (good && good->tag() == sku) return good;
    }
    return nullptr;
}

VirtualGood* BankBundles::getByTag(const std::string& tag) {
    if (!instance) return nullptr;
    for (const Ref<VirtualGood>& good : instance->savedList) {
        if (good && good->_tag == tag) return good;
    }
    return nullptr;
}

std::string BankBundles::Buyed() {
    return Preferences::GetText("byed");
}

void BankBundles::AddBuy(const std::string& sku) {
    Preferences::SetText("byed", Preferences::Has("byed") ? Buyed() + " " + sku : sku);
}

int BankBundles::BuySum() {
    int sum = 0;
    for (const std::string& sku : Text::Split(Text::Trim(Buyed()), ' ')) {
        if (VirtualGood* good = getBySKU(sku)) sum += RoundEven(good->_price);
    }
    return sum;
}

int BankBundles::BuyCount() {
    std::string bought = Text::Trim(Buyed());
    return bought.empty() ? 0 : int(Text::Split(bought, ' ').size());
}

std::vector<Ref<VirtualGood>> BankBundles::Catalogue() {
    return instance ? instance->savedList : std::vector<Ref<VirtualGood>>();
}
