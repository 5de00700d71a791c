#include <doctest/doctest.h>

#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/Pool.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Scripts/GUI/DropContainer.h"
#include "game/Scripts/GUI/DropText.h"
#include "game/Scripts/GUI/HUD.h"
#include "game/Scripts/GUI/ResourceDropController.h"
#include "game/Scripts/GUI/ResourceIndicator.h"
#include "game/Scripts/GUI/UIMainInterface.h"
#include "game/Scripts/Particles/AttractedParticles.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "sdk/Scripts/User/PlayerExperience.h"
#include "tests/game/TestTown.h"

namespace {

struct CountingIndicator : ResourceIndicator {
    std::string calls;
    void AnimationStart() override { calls += "start "; }
    void AnimationEnd() override { calls += "end "; }
};

struct FlyTown : TestTown {
    std::string Shown(const std::string& counter) {
        return Scenes::Find("Interface/HUD/" + counter + "/Amount")->GetComponent<Label>()->text;
    }
    int Flying() {
        int count = 0;
        for (auto* particles : Scenes::FindComponents<AttractedParticles>())
            count += particles->GetObject()->IsActiveInScene();
        return count;
    }
    SceneObject* Bakery() { return Player::Current()->Entities->GetEntity("bakery")->ViewGameObject(); }
};

}  // namespace

TEST_CASE_FIXTURE(FlyTown, "A level-up waits for the first star, and its reward for an open window") {
    int levels = 0, events = 0;
    Player::OnLevelUp.Add(HUD::instance().Get(), [&](Player*) { ++levels; });
    PlayerExperience::LevelUpEvent.Add(HUD::instance().Get(), [&] { ++events; });
    Items().AddItem(Stack("experience", 15), Bakery(), StatisticTag::DEBUG);
    Frames(180);
    CHECK(Shown("Left/Experience") == "15/20");

    int coins = Items().Coins()->Count;
    Items().AddItem(Stack("experience", 10), Bakery(), StatisticTag::DEBUG);
    CHECK(Player::Current()->level() == 2);
    CHECK(Items().Experience()->Count == 5);
    CHECK(levels == 1);
    Frames(30);
    Picture("stars");
    CHECK(events == 0);
    UIDialog::Show("title", {});
    Frames(180);
    CHECK(events == 1);
    CHECK(Shown("Left/Experience") == "5/60");
    Picture("level");
    CHECK_FALSE(UIMainInterface::LvlUpWindowCompleted());
    CHECK(Items().Coins()->Count == coins);
    UIDialog::Close<UIDialog>();
    Frames(60);
    CHECK(Tap("LevelUp/Take"));
    Frames(60);
    CHECK(UIMainInterface::LvlUpWindowCompleted());
    CHECK(Items().Coins()->Count == coins + 50);
}

TEST_CASE_FIXTURE(FlyTown, "Many gains at once are thinned out, and their counter glows once") {
    HUD& hud = *HUD::instance();
    SceneObject* coins = Scenes::Find("Interface/HUD/Right/Coins");
    coins->SetActive(false);
    auto* counter = coins->AddComponent<CountingIndicator>();
    counter->icon = coins->GetComponent<ResourceIndicator>()->icon;
    counter->label = coins->GetComponent<ResourceIndicator>()->label;
    coins->SetActive(true);
    hud.links.push_back({Items().Coins()->id(), counter});
    struct Row {
        int gain, inFlight;
    };
    for (Row row : {Row{80, 80}, {3, 82}, {10, 87}}) {
        Items().AddItem(Stack("coin", row.gain), Bakery(), StatisticTag::DEBUG);
        CHECK(hud.ParticleCount() == row.inFlight);
    }
    Frames(240);
    CHECK(hud.ParticleCount() == 0);
    CHECK(counter->calls == "start end ");
    CHECK(Shown("Right/Coins") == std::to_string(Items().Coins()->Count));
    CHECK(Flying() == 0);
}

TEST_CASE_FIXTURE(FlyTown, "Coins that are spent leave their counter one by one, other things fall") {
    Items().RemoveItem(Stack("coin", 3), Bakery(), StatisticTag::BUY);
    Items().RemoveItem(Stack("gem", 5), Bakery(), StatisticTag::BUY);
    CHECK(Shown("Right/Gems") == "20");
    Give({Stack("gem", 4)});
    CHECK(Shown("Right/Gems") == "24");
    std::string shown = Shown("Right/Coins") + " ";
    for (int i = 0; i < 60; ++i) {
        Frames(1);
        std::string now = Shown("Right/Coins") + " ";
        if (!shown.ends_with(now)) shown += now;
        if (i == 20) Picture("spent");
    }
    CHECK(shown == "600 599 598 597 ");
    CHECK(Flying() == 2);
    Frames(180);
    CHECK(Flying() == 0);
    Items().RemoveItem(Stack("wheat", 2), nullptr, StatisticTag::RECIPE);
    Frames(20);
    CHECK(Shown("Storages/storage_counter(Clone)") ==
          std::to_string(Items().GetStorage(Items().GetItem("wheat")->id())->CurrentAmount()) + "/60");
}

TEST_CASE_FIXTURE(FlyTown, "What comes right after a payment in gems is counted, and not presented") {
    Payment::Pay(Stack("gem", 1), StatisticTag::DEBUG);
    Items().AddItem(Stack("coin", 2), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck,
                    DisplayType::Popup);
    Frames(30);
    CHECK(WindowBase::Opened().empty());
    CHECK(Shown("Right/Coins") == "602");
}

TEST_CASE_FIXTURE(FlyTown, "The price of a sold building flies from where it stood") {
    EntityBase* bakery = Player::Current()->Entities->GetEntity("bakery");
    Vector3 place = Bakery()->Position();
    Player::Current()->Entities->SaleEntity(bakery, Stack("coin", 40));
    for (auto* particles : Scenes::FindComponents<AttractedParticles>()) {
        CHECK(particles->GetObject()->Position() == place);
    }
    CHECK(Flying() == 1);
}

TEST_CASE_FIXTURE(FlyTown, "Goods hop out of a building in pieces before they fly") {
    struct Row {
        int gain, pieces;
        float scale;
    };
    const ItemData* bread = Stack("bread", 1)->Data();
    for (Row row : {Row{1, 1, 1},
                    {3, 3, 0.7f},
                    {4, 4, 0.7f},
                    {10, 4, 0.7f},
                    {29, 4, 0.7f},
                    {30, 2, 1},
                    {37, 2, 1.2f},
                    {45, 3, 1},
                    {100, 6, 16 / 15.0f}}) {
        CAPTURE(row.gain);
        DropContainer::Instance()->OnItemUpdate(bread->id, row.gain, Bakery(), DisplayType::Drop, false);
        int pieces = 0;
        for (auto* renderer : Scenes::FindComponents<SpriteRenderer>()) {
            SceneObject* drop = renderer->GetObject()->GetParent();
            if (!drop || drop->name != "map_drop(Clone)" || drop->tag == "seen") continue;
            drop->tag = "seen";
            ++pieces;
            CHECK(drop->LocalScale().y == doctest::Approx(row.scale));
        }
        CHECK(pieces == row.pieces);
    }
    Frames(50);
    Picture("hop");
    Frames(400);
    CHECK(Flying() == 0);
}

TEST_CASE_FIXTURE(FlyTown, "Pictures fly over the interface, and texts are used again") {
    auto make = [](SceneObject* parent) {
        SceneObject* object = Create<SceneObject>("prefab");
        if (parent) object->SetParent(parent, Keep::Local);
        object->AddComponent<RectangleNode>();
        return object;
    };
    Ref<SceneObject> picture = make(nullptr), text = make(nullptr);
    picture->AddComponent<DropResource>()->image = picture->AddComponent<Image>();
    text->AddComponent<DropText>()->dropText = text->AddComponent<Label>();
    SceneObject* object = make(nullptr);
    object->SetActive(false);
    object->SetParent(Scenes::Find("Interface"), Keep::Local);
    auto* controller = object->AddComponent<ResourceDropController>();
    controller->dropResourcePrefab = picture;
    controller->dropTextPrefab = text;
    object->SetActive(true);
    auto shown = [object] {
        int count = 0;
        for (auto* drop : object->GetComponentsInChildren<DropResource>())
            count += drop->GetObject()->IsActive();
        return count;
    };
    StartRoutine(controller, controller->DelayedDrop(10, Bakery(), {}, nullptr, nullptr));
    Frames(15);
    CHECK(shown() == 6);
    Frames(15);
    CHECK(shown() == 10);
    Frames(90);
    CHECK(shown() == 0);

    for (const char* expected : {"+5", "+6"}) {
        controller->ShowDropText(expected[1] - '0', Bakery());
        Frames(2);
        auto* dropped = object->GetComponentInChildren<DropText>().Get();
        REQUIRE(dropped);
        CHECK(dropped->dropText->text == expected);
        CHECK(dropped->GetObject()->IsActiveInScene());
        dropped->Destroy();
    }
    CHECK(object->GetComponentsInChildren<DropText>(true).size() == 1);
    DestroyNow(picture);
    DestroyNow(text);
}
