#include <doctest/doctest.h>

#include "engine/interface/Label.h"
#include "engine/interface/Layout.h"
#include "game/Scripts/GUI/NeedPeopleMessages.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "game/Scripts/GUI/UIMainInterface.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/Map.h"
#include "tests/game/TestTown.h"

TEST_CASE("The main screen knows what is being moved, and can put it back") {
    TestTown town;
    town.Frames(120);
    UIMainInterface& screen = *UIMainInterface::MainInterface;
    SceneObject* house = Player::Current()->Entities->GetEntityByID(43)->ViewGameObject();
    Vector3 begin = house->Position();
    auto move = [&](Vector3 to) {
        town.Press(town.OnScreen(house->Position()));
        town.Frames(80);
        town.Move(town.OnScreen(to));
        town.Frames(20);
        town.Release(town.OnScreen(to));
        town.Frames(10);
    };
    move({14, 0, 19});
    move({15, 0, 19});
    REQUIRE(Map::IsDragging());
    CHECK(screen.draggedObject == house);
    CHECK(house->Position() != begin);
    StartRoutine(&screen, screen.ResetObject(true));
    town.Frames(5);
    CHECK(house->Position() == begin);
    CHECK(screen.draggedObject == nullptr);

    move({14, 0, 19});
    Map::instance()->DragAccept();
    CHECK(screen.draggedObject == nullptr);
    StartRoutine(&screen, screen.ResetObject(true));
    town.Frames(5);
    CHECK(house->Position() != begin);
}

TEST_CASE_FIXTURE(TestTown, "The counters cover no window's title") {
    float highest = RectangleNode::Of(Scenes::Find("Interface/HUD/Right/Coins"))->ScreenRect().y;
    for (WindowBase* window : WindowBase::Existing()) {
        SceneObject* title = window->GetObject()->FindChild("Ribbon");
        if (!title) continue;
        window->GetObject()->SetActive(true);
        Layout::Rebuild(window->GetObject());
        CHECK_MESSAGE(RectangleNode::Of(title)->ScreenRect().Max().y <= highest, window->GetClass().name);
    }
}

TEST_CASE("The main screen slides away, and says what to build in the player's language") {
    TestTown town;
    Vector3 shop = Scenes::Find("Interface/Main/Bar/Right/Shop")->Position();
    UIEventManager::SetUIHidden(true);
    town.Frames(30);
    CHECK(Scenes::Find("Interface/Main/Bar/Right/Shop")->Position().y < 0);
    UIEventManager::SetUIHidden(false);
    town.Frames(30);
    CHECK(Scenes::Find("Interface/Main/Bar/Right/Shop")->Position().y == doctest::Approx(shop.y));
    for (LanguageCode language : {LanguageCode::EN, LanguageCode::RU}) {
        Language::SwitchLanguage(language);
        for (int tap = 0; tap < 2; ++tap) NeedPeopleMessages::Instance()->Show(language == LanguageCode::EN);
        town.Frames(70);
        CHECK(NeedPeopleMessages::Instance()->IsOpened());
        CHECK(NeedPeopleMessages::Instance()->desText->text.find("#!#") == std::string::npos);
        town.Picture(language == LanguageCode::EN ? "people_en" : "people_ru");
        CHECK(town.Tap("NeedsPeople/Ok"));
        CHECK_FALSE(NeedPeopleMessages::Instance()->IsOpened());
        CHECK(ShopWindow::instance()->IsOpened());
    }
}
