#include "game/Scripts/GUI/Windows/Production/UIFarm.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Cells/ReceipeItem.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/EntityModeSwitcher.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/User/Player.h"

void UIFarm::Fields(FieldVisitor& fields) {
    UIProduceInterface::Fields(fields);
    fields("nextPageButton", nextPageButton)("nextArrowImage", nextArrowImage);
    fields("pagesIndicators", pagesIndicators)("itemOnPagesCount", itemOnPagesCount);
}

void UIFarm::OnOpen() {
    nextPageButton->onClick.Add(this, &UIFarm::NextPage);
    // A basket has no pages.
    ShowPager(false);
    UIProduceInterface::OnOpen();
}

void UIFarm::OnClose() {
    nextPageButton->onClick.Clear();
    UIProduceInterface::OnClose();
}

void UIFarm::HidePanelAndItems() {
    ShowPager(false);
    UIProduceInterface::HidePanelAndItems();
}

void UIFarm::ShowPager(bool isVisible) {
    nextPageButton->GetObject()->GetParent()->SetActive(isVisible);
}

void UIFarm::InitReciept(const Recipes& recipes) {
    Recipes shown;
    for (const Recipe& recipe : recipes) {
        if (recipe->Product->id() == ItemDatabase::instance()->expId()) continue;
        shown.push_back(recipe);
        if (recipe->Level > Player::Current()->level()) break;
    }
    recieptList.clear();
    for (std::size_t i = 0; i < shown.size(); ++i) {
        if (i % std::size_t(itemOnPagesCount) == 0) recieptList.emplace_back();
        recieptList.back().push_back(shown[i]);
    }
    if (currentPageNumber >= int(recieptList.size())) currentPageNumber = 0;
    ShowPager(recieptList.size() > 1);
    ShowPage();
    if (recieptList.size() < 2) {
        isLoading = false;
        OnAllItemsLoad();
    }
    if (Target()->EntityData()->Category() == EntityCategory::Factory) {
        UIEventManager::OnProducerDragStart(Target());
    }
}

void UIFarm::NextPage() {
    currentPageNumber = (currentPageNumber + 1) % int(recieptList.size());
    ShowPage();
}

void UIFarm::ShowPage() {
    RecieptItems->Clear();
    if (recieptList.empty()) return;
    const Recipes& page = recieptList[std::size_t(currentPageNumber)];
    SetAxis(page.size() > 2);
    for (std::size_t i = 0; i < page.size(); ++i) InitCell(int(i), page[i]);
    pagesIndicators->Clear();
    nextArrowImage->SetLocalScale({currentPageNumber == 0 ? 1.0f : -1.0f, 1, 1});
    for (int i = 0; i < int(recieptList.size()); ++i) {
        pagesIndicators->Cell<EntityModeSwitcher>(i)->SetMode(i == currentPageNumber);
    }
}

void UIFarm::InitCell(int index, const Recipe& recipe) {
    const ItemData* product = recipe->Product->Data();
    bool isOpen = Player::Current()->level() >= recipe->Level;
    auto cell = RecieptItems->Cell<ReceipeItem>(index);
    cell->Init(IconOf(product->icon), Target(), recipe, isOpen, isOpen ? product->id : recipe->Level,
               dynamic_cast<EntityProducer*>(Target()) != nullptr);
}
