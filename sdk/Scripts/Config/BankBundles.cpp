/*
 * Looks up products in the catalogue and keeps the purchases as one text in the device's
 * preferences, a name per purchase. AddBuy appends to that text, and BuySum and BuyCount split it
 * again at the blanks, so a product name must not contain one. The catalogue lookups work on the
 * instance set by OnWake and find nothing without it.
 */
#include "sdk/Scripts/Config/BankBundles.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/device/Preferences.h"
#include "sdk/Scripts/Bank/VirtualGood.h"

void BankBundles::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("savedList", savedList);
}

void BankBundles::OnWake() {
    instance.TakeLatest(this);
}

VirtualGood* BankBundles::getBySKU(const std::string& sku) {
    for (const Ref<VirtualGood>& good : list()) {
        if (good && good->tag() == sku) return good;
    }
    return nullptr;
}

VirtualGood* BankBundles::getByTag(const std::string& tag) {
    for (const Ref<VirtualGood>& good : list()) {
        if (good && good->_tag == tag) return good;
    }
    return nullptr;
}

std::string BankBundles::Buyed() {
    return Preferences::GetText("byed");
}

void BankBundles::AddBuy(const std::string& sku) {
    _buysum.reset();
    Preferences::SetText("byed", Preferences::Has("byed") ? Buyed() + " " + sku : sku);
}

// A product bought twice counts twice: two at 4.99 give 5 + 5 = 10. Names that the catalogue no
// longer has add nothing here, though BuyCount still counts them.
int BankBundles::BuySum() {
    if (_buysum) return *_buysum;
    int sum = 0;
    for (const std::string& sku : Text::Split(Text::Trim(Buyed()), ' ')) {
        if (VirtualGood* good = getBySKU(sku)) sum += RoundEven(good->_price);
    }
    _buysum = sum;
    return sum;
}

int BankBundles::BuyCount() {
    std::string bought = Text::Trim(Buyed());
    return bought.empty() ? 0 : int(Text::Split(bought, ' ').size());
}

std::vector<Ref<VirtualGood>> BankBundles::list() {
    return instance ? instance->savedList : std::vector<Ref<VirtualGood>>();
}

std::vector<std::pair<std::string, bool>> BankBundles::AssetsList() {
    std::vector<std::pair<std::string, bool>> assets;
    for (const Ref<VirtualGood>& good : list()) assets.emplace_back(good->tag(), true);
    return assets;
}
