#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/Component.h"

class VirtualGood;

// The catalogue of the bank, and the record of what was bought on this device.
class BankBundles : public Component {
public:
    // In the order in which the bank shows them.
    std::vector<Ref<VirtualGood>> savedList;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    // Empty without a catalogue.
    static std::vector<Ref<VirtualGood>> list();
    // The products' names in the store, all of which can be bought again and again.
    static std::vector<std::pair<std::string, bool>> AssetsList();
    // None when the catalogue has no such product.
    static VirtualGood* getBySKU(const std::string& sku);
    static VirtualGood* getByTag(const std::string& tag);
    static void AddBuy(const std::string& sku);
    // The names of the products, separated by blanks.
    static std::string Buyed();
    // Of what was bought; each price is rounded. The prices that hold when it is first asked for count until
    // the next purchase.
    static int BuySum();
    static int BuyCount();

private:
    inline static Instance<BankBundles> instance;
    inline static Static<std::optional<int>> _buysum;
};
