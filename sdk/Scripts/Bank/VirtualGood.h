#pragma once

#include <string>

#include "engine/base/Enumeration.h"
#include "engine/content/DataAsset.h"
#include "sdk/Scripts/Tools/Expression.h"

// How a bundle is praised.
enum class bankPromoIcons : std::uint8_t { NONE, BEST, HOT, HIT, NEW };
template <>
inline constexpr auto enumMembers<bankPromoIcons> =
    Members<bankPromoIcons>({{"NONE", 0}, {"BEST", 1}, {"HOT", 2}, {"HIT", 3}, {"NEW", 4}});

// A bundle of the bank: some amount of one item for money.
class VirtualGood : public DataAsset {
public:
    // In the store's currency. What the store says of it replaces what was authored.
    float _price = 0;
    std::string loadedPrice;
    std::string _currency;
    std::string _tag;
    // Whether the store has it.
    bool canPurchase = true;
    // Of the bank: "coins" or "gems".
    std::string page;
    // The item that it grants.
    int id = -1;
    // L is the current player's level.
    Expression amountExpression{"1"};
    bankPromoIcons showBanner = bankPromoIcons::NONE;

    void Fields(FieldVisitor& fields) override;
    int amount() const;
    std::string currency() const;
    // As the player reads it.
    std::string price() const;
    // The product's full name in the store.
    std::string tag() const;
    // The sticker of its praise; empty without one.
    std::string icon() const;
};
