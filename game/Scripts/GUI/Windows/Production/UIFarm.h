#pragma once

#include "engine/base/Event.h"
#include "game/Scripts/GUI/Windows/Production/UIProduceInterface.h"

class Button;

// Many recipes, in pages. The next one that a higher level opens shows too.
class UIFarm : public UIProduceInterface {
public:
    // All recipes are on show.
    inline static Static<Event<>> OnAllItemsLoad;

    // Below the pager.
    Ref<Button> nextPageButton;
    Ref<SceneObject> nextArrowImage;
    Ref<GroupLayoutPool> pagesIndicators;
    int itemOnPagesCount = 5;

    void Fields(FieldVisitor& fields) override;
    void NextPage();

protected:
    void InitReciept(const Recipes& recipes) override;
    void HidePanelAndItems() override;
    void OnOpen() override;
    void OnClose() override;

private:
    void ShowPage();
    void ShowPager(bool isVisible);
    void InitCell(int index, const Recipe& recipe);

    std::vector<Recipes> recieptList;
    int currentPageNumber = 0;
};
