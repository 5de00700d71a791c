#include "sdk/Scripts/Bank/VirtualGood.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/device/BuildSettings.h"
#include "sdk/Scripts/User/Player.h"

void VirtualGood::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("price", _price)("tag", _tag)("id", id)("amountExpression", amountExpression);
    fields("showBanner", showBanner);
}

int VirtualGood::amount() const {
    return Truncate(amountExpression.Evaluate({{"L", Player::Current()->level()}}));
}

std::string VirtualGood::price() const {
    return FormatNumber(_price) + " $";
}

std::string VirtualGood::tag() const {
    return _tag + "." + BuildSettings::Get("application.identifier");
}
