#include "game/Scripts/GUI/Windows/Storage/UISaleBuilding.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityHelper.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Map/Road/Path.h"
#include "sdk/Scripts/User/Player.h"

void UISaleBuilding::Fields(FieldVisitor& fields) {
    UIMoveBuildingsInStorage::Fields(fields);
    fields("closeButton", closeButton)("priceIcon", priceIcon)("priceText", priceText)("houseIcon",
                                                                                       houseIcon);
}

void UISaleBuilding::Show(EntityBase* entity) {
    if (auto* window = GUIManager::GetWindow<UISaleBuilding>()) window->Init(entity);
}

int UISaleBuilding::ShareInCoins(const SharedItem& value) {
    return Truncate(float(value->Worth()) * 0.75f);
}

void UISaleBuilding::Init(EntityBase* entity) {
    const EntityData* row = entity->EntityData();
    EntityCategory category = row->Category();
    bool hasWay = category == EntityCategory::Factory || category == EntityCategory::Farm ||
                  category == EntityCategory::House;
    Ref<Path> paths = Path::Instance();
    if (hasWay && paths) paths->CancelChanges();
    int price = ShareInCoins(EntityHelper::SellPrice(row));
    Ref<HouseFenceBuilder> fences = HouseFenceBuilder::Instance();
    if (fences && category == EntityCategory::House && fences->FenceExists(entity->ID())) {
        fences->ReBuild(entity->ID());
        if (SharedItem fence = fences->GetFencePrice(entity->ID())) price += ShareInCoins(fence);
    }
    priceItem = Item::Coins(price);
    priceIcon->sprite = priceItem->Data()->icon;
    priceText->text = std::to_string(priceItem->Count);
    houseIcon->sprite = row->icon;
    UIMoveBuildingsInStorage::Init(entity);
}

void UISaleBuilding::OkButtonClick(EntityBase* entity) {
    Close();
    Ref<HouseFenceBuilder> fences = HouseFenceBuilder::Instance();
    if (fences && entity->EntityData()->Category() == EntityCategory::House)
        fences->DeleteFence(entity->ID());
    Player::Current()->Entities->SaleEntity(entity, priceItem, false);
}

void UISaleBuilding::OnOpen() {
    closeButton->onClick.Add(this, [this] { Close(); });
    UIMoveBuildingsInStorage::OnOpen();
}

void UISaleBuilding::OnClose() {
    closeButton->onClick.Clear();
    UIMoveBuildingsInStorage::OnClose();
}
