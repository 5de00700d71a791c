#include "sdk/Scripts/Bank/VirtualGood.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/device/BuildSettings.h"
#include "sdk/Scripts/User/Player.h"

void VirtualGood::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("price", _price)("tag", _tag)("id", id)("amountExpression", amountExpression);
    fields("showBanner", showBanner)("page", page);
}

int VirtualGood::amount() const {
    return Truncate(amountExpression.Evaluate({{"L", Player::Current()->level()}}));
}

std::string VirtualGood::currency() const {
    return _currency.empty() ? "$" : _currency;
}

std::string VirtualGood::price() const {
    return loadedPrice.empty() ? FormatNumber(_price) + " " + currency() : loadedPrice;
}

std::string VirtualGood::tag() const {
    return _tag + "." + BuildSettings::Get("application.identifier");
}

std::string VirtualGood::icon() const {
    static constexpr const char* stickers[] = {"", "stiker_best", "stiker_hot", "stiker_hit", "stiker_new"};
    return stickers[std::size_t(showBanner)];
}
