#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

class VirtualGood;

// The catalogue of the bank, and the record of what was bought on this device.
class BankBundles : public Component {
public:
    // In the order in which the bank shows them.
    std::vector<Ref<VirtualGood>> savedList;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    static std::vector<Ref<VirtualGood>> Catalogue();
    // None when the catalogue has no such product.
    static VirtualGood* getBySKU(const std::string& sku);
    static VirtualGood* getByTag(const std::string& tag);
    static void AddBuy(const std::string& sku);
    // The names of the products, separated by blanks.
    static std::string Buyed();
    // Of what was bought; each price is rounded.
    static int BuySum();
    static int BuyCount();

private:
    static Ref<BankBundles> instance;
};
