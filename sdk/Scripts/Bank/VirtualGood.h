#pragma once

#include <string>

#include "engine/content/DataAsset.h"
#include "sdk/Scripts/Tools/Expression.h"

// A bundle of the bank: some amount of one item for money.
class VirtualGood : public DataAsset {
public:
    // In the store's currency.
    float _price = 0;
    std::string _tag;
    // The item that it grants.
    int id = -1;
    // L is the current player's level.
    Expression amountExpression{"1"};

    void Fields(FieldVisitor& fields) override;
    int amount() const;
    // The product's full name in the store.
    std::string tag() const;
};
