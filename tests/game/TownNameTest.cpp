#include <doctest/doctest.h>

#include "engine/interface/Label.h"
#include "engine/view/WorldText.h"
#include "game/Scripts/CityBillboard/CityBillboard.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/User/Player.h"
#include "tests/game/TestTown.h"

TEST_CASE("The sign breaks long names into lines") {
    TestTown town;
    auto sign = CityBillboard::instance();
    sign->DefaultCharacterSize = 0.12f;
    sign->MaxCharacterSize = 0.25f;
    struct Case {
        const char *name, *lines;
        float size;
    };
    for (const Case& one : {
             Case{"Harbour", "Harbour", 0.25f},
             // Letters count, not bytes.
             Case{"Мой Дом", "Мой Дом", 0.25f},
             Case{"Riverside", "Riverside", 2 / 9.0f},
             Case{"Green Vale", "Green\r\nVale", 0.12f},
             Case{"Port by the Sea", "Port by \r\nthe Sea ", 0.12f},
             Case{"New Llanfairpwllgwyngyll", "New\r\nLlanfairpwllgwyngyll", 2 / 20.0f},
             Case{"Llanfairpwllgwyngyll Vale", "Llanfairpwllgwyngyll\r\nVale", 2 / 20.0f},
             Case{"Riverside by Sea", "\r\nRiverside \r\nby Sea ", 0.12f},
         }) {
        CAPTURE(one.name);
        sign->SetCityName(one.name);
        CHECK(sign->text->text == one.lines);
        CHECK(sign->text->size == doctest::Approx(one.size));
    }
}

TEST_CASE("The player names the town") {
    TestTown town;
    town.Frames(60);
    const std::string shown = "Main/Bar/Left/Name";
    CHECK(town.Tap(shown + "/Rename"));
    town.Type("   ");
    CHECK(town.Tap("TownName/Ok"));
    CHECK(CityBillboard::IsDefaultName());

    // The sign asks for it, too.
    Vector3 sign = Player::Current()->Entities->GetEntity("Billboard")->ViewObjectWorldPosition();
    GameCamera::instance()->Show(sign);
    town.Frames(90);
    town.TapAt(town.OnScreen(sign + Vector3(0, 0.6f, 0)));
    town.Frames(60);
    town.Type("Green Vale");
    town.PressKey("Return");
    town.Picture("town_name");
    town.Restart(10);
    CHECK(CityBillboard::CityName() == "Green Vale");
    // The counter of people tells of the town.
    CHECK(town.Tap("HUD/Left/People"));
    town.Frames(20);
    town.Picture("people_hint");
    CHECK(Scenes::Find("Interface/PeopleHint/Panel/Title")->GetComponent<Label>()->text == "Green Vale");
    CHECK(Scenes::Find("Interface/PeopleHint/Panel/Counts/Count")->GetComponent<Label>()->text == "42");
    CHECK(Scenes::Find("Interface/" + shown + "/Text")->GetComponent<Label>()->text == "Green Vale");
}
