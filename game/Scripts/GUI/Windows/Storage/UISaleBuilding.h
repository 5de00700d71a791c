#pragma once

#include "game/Scripts/GUI/Windows/Storage/UIMoveBuildingsInStorage.h"
#include "sdk/Scripts/Items/Item.h"

class Image;

// Asks whether a building that stands in the town is to be sold, with the fence around a house.
class UISaleBuilding : public UIMoveBuildingsInStorage {
public:
    Ref<Button> closeButton;
    Ref<Image> priceIcon;
    Ref<Label> priceText;
    Ref<Image> houseIcon;

    void Fields(FieldVisitor& fields) override;
    static void Show(EntityBase* entity);
    void Init(EntityBase* entity) override;
    void OkButtonClick(EntityBase* entity) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    // Three quarters, in coins.
    static int ShareInCoins(const SharedItem& value);

    SharedItem priceItem;
};
