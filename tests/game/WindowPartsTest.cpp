#include <doctest/doctest.h>

#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/motion/Animator.h"
#include "engine/motion/TweenColor.h"
#include "game/Scripts/GUI/Cells/ColorDragItem.h"
#include "game/Scripts/GUI/Cells/DeliveryItemPrefab.h"
#include "game/Scripts/GUI/Cells/ShopItemDescriptionPrefab.h"
#include "game/Scripts/GUI/Cells/TrainItemPrefab.h"
#include "game/Scripts/GUI/ExpSlider.h"
#include "game/Scripts/GUI/PeopleTween.h"
#include "game/Scripts/GUI/UIGiftInterface.h"
#include "game/Scripts/GUI/Windows/Friends/UISuperFriendly.h"
#include "game/Scripts/GUI/Windows/Shop/ShopSubCategoryItem.h"
#include "game/Scripts/GUI/Windows/Storage/StorageProgressBar.h"
#include "game/Scripts/GUI/Windows/UIItemHInt.h"
#include "game/Scripts/GUI/WorkPeopleIndicator.h"
#include "game/Scripts/Particles/AttractedParticles.h"
#include "game/Scripts/WebGLGateway.h"
#include "game/Temp/TestFloatingUI.h"
#include "game/Tovrana/Population.h"
#include "sdk/Examples/BannerRouter/QuitButton.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/GUI/SampleWindow.h"
#include "sdk/Scripts/GUI/GUIPreloader.h"
#include "sdk/Scripts/GUI/TextExtended.h"
#include "sdk/Scripts/Other/TimerInAnimation.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "tests/game/TestTown.h"

namespace {

// What an author can put on the screen.
constexpr const char* screen = R"(
AnimatorController door
    states
        - open
        - Close
        - SetClose

template cell
    component RectangleNode
        size 100 100
    object Icon
        component RectangleNode
        component Image
    object Count
        component RectangleNode
        component Label
    object Mark
        component RectangleNode
        component Image
    object Tap
        component RectangleNode
        component Image
        component Button

template parts
    component RectangleNode
        size 900 600
    object Signs
        component DeltaSizeSlider
        component StorageButton
        component TouristLine
        component PeopleTween
        component ParticlesTest
            id 1
    object Page
        component WebGLGateway
    object Preloader
        active no
        component RectangleNode
            size 400 300
        object Picture
            component RectangleNode
                size 400 300
            component Image
                sprite mill
        component GUIPreloader
            image Picture
    object Capitals
        component RectangleNode
        component TextExtended
            text mill
        component TextToUpper
    object Space
        component RectangleNode
        object Sign
            component RectangleNode
        component TestFloatingUI
            canvasRectT .
            menu Sign
        component CameraFocusTest
            ui .

    # Counters.
    object Experience
        component RectangleNode
        component Image
        component ExpSlider
            fillImage .
    object Workers
        copy cell Cell
        component WorkPeopleIndicator
            label Cell/Count
            icon Cell/Icon
    object Storage
        copy cell Cell
        component StorageProgressBar
            count Cell/Count
            arrow Cell/Mark

    # Cells.
    copy cell Ruby
        component ColorDragItem
            image Icon
            countText Count
            ruby Mark
    copy cell Delivery
        component DeliveryItemPrefab
            image Icon
            countText Count
            Mark Mark
            ImageButton Tap
    copy cell Wagon
        component Animator
            controller door
        component TrainItemPrefab
            image Icon
            countText Count
            price Count
            buyItemButton Tap
            loadItemButton Tap
            okImage Mark
            ImageButton Tap
            loadItemImage Icon
            doorAnimation .
    copy cell Description
        component ShopItemDescriptionPrefab
            image Icon
            countText Count
            maxText Mark
    object Switcher
        copy cell Next
        copy cell Previous
        component ShopSubCategoryItem
            next Next/Tap
            prev Previous/Tap
            image Next/Icon
            mask Next/Mark

    # Windows.
    copy window Gift
        component UIGiftInterface
    copy window Stock
        component StoragePanel
            progressBar Storage
    copy window Tourist
        component UITouristInShopInterface
    copy window Hurry
        copy cell Now
        component UISpeedUp
            speedUpButton Now/Tap
    copy window Hotel
        copy cell Close
        copy cell Better
        component UIUpgradeHotelInterface
            closeButton Close/Tap
            upgradeButton Better/Tap
    copy window Shop
        copy cell Close
        copy cell Better
        component UIUpgradeTouristShopInterface
            closeButton Close/Tap
            touristButton Better/Tap
            coinsButton Better/Tap
            expirienceButton Better/Tap
            serviceTimeButton Better/Tap
    copy window Sample
        copy cell Close
        copy cell Some
        component SampleWindow
            closeButton Close/Tap
            someButton Some/Tap
        component TimerInAnimation
            timeText Some/Count
    object Leave
        component QuitButton
            window Sample
)";

struct WindowParts : TestTown {
    WindowParts() {
        CHECK(Content::Read(screen, "screen"));
        parts = Content::Template("parts")->Copy();
        parts->SetParent(Scenes::Find("Interface"), Keep::Local);
        WindowBase::InitElements(parts->GetComponent<RectangleNode>());
    }
    template <class T>
    T& The() {
        return *Scenes::FindComponents<T>(true).front();
    }
    SceneObject& Part(const char* name) { return *parts->FindChild(name); }

    Ref<SceneObject> parts;
};

}  // namespace

TEST_CASE_FIXTURE(WindowParts, "What authors can put on the screen does its work there") {
    EntityBase* mill = Player::Current()->Entities->GetEntity("mill");
    const Sprite* icon = mill->EntityData()->icon;
    auto click = [&](const char* part) { Part(part).FindChild("Tap")->GetComponent<Button>()->onClick(); };
    auto text = [&](const char* part) { return Part(part).FindChild("Count")->GetComponent<Label>()->text; };
    auto isMarked = [&](const char* part) { return Part(part).FindChild("Mark")->IsActive(); };
    The<TestFloatingUI>().objectToFollow = mill->ViewGameObject();
    Frames(60);

    // The sign stays over the mill, and a key brings both into view.
    auto signPlace = [&] { return MiddleOf(The<TestFloatingUI>().menu->GetObject()); };
    CHECK(Vector2::Distance(signPlace(), OnScreen(mill->ViewObjectWorldPosition())) < 2);
    GameCamera::instance()->ShowInstant({35, 0, 35});
    Frames(1);
    CHECK(signPlace().y < 0);
    PressKey("Z");
    Frames(150);
    CHECK(signPlace().y > 0);
    // The first ones count from nothing.
    PressKey("3");
    PressKey("3");
    CHECK(Scenes::FindComponents<AttractedParticles>().size() > 0);

    CHECK(The<PeopleTween>().tweenColor);
    CHECK(The<TextExtended>().text == "MILL");
    The<GUIPreloader>().Show();
    CHECK(Part("Preloader").IsActive());
    CHECK(Part("Preloader").GetChild(0)->LocalScale() != Vector3::One());

    // Counters.
    The<ExpSlider>().SetValue(2);
    CHECK(Part("Experience").GetComponent<Image>()->fillAmount == 1);
    The<WorkPeopleIndicator>().SetValue(3);
    CHECK(The<WorkPeopleIndicator>().label->text ==
          "3/" + std::to_string(Player::Current()->Population->population()));
    The<StorageProgressBar>().calcProgress(30, 60);
    CHECK(The<StorageProgressBar>().count->text == "30/60");
    CHECK(The<StorageProgressBar>().arrow->LocalPosition().x == 50);

    // Cells.
    The<ColorDragItem>().Init(Stack("wheat", 1)->id());
    CHECK_FALSE(isMarked("Ruby"));
    The<ColorDragItem>().Init(Stack("butter", 1)->id());
    CHECK(isMarked("Ruby"));
    The<DeliveryItemPrefab>().Init(Stack("wheat", 500));
    CHECK_FALSE(isMarked("Delivery"));
    The<DeliveryItemPrefab>().Init(Stack("wheat", 2));
    CHECK(isMarked("Delivery"));
    click("Delivery");
    CHECK(GUIManager::IsWindowOpened<UIItemHInt>());
    for (const char* state : {"Close", "SetClose"}) {
        The<TrainItemPrefab>().SetLoadedItem(true);
        CHECK(Part("Wagon").GetComponent<Animator>()->StateName() == std::string(state));
    }
    The<ShopItemDescriptionPrefab>().Init(icon, 5, true);
    CHECK(text("Description") == "+5");
    The<ShopItemDescriptionPrefab>().Init(8, false);
    CHECK(text("Description") == "+8");
    int turns = 0;
    The<ShopSubCategoryItem>().Init(icon, [&] { ++turns; }, {});
    The<ShopSubCategoryItem>().Next()->onClick();
    The<ShopSubCategoryItem>().Prev()->onClick();
    CHECK(turns == 1);

    // Windows.
    UIGiftInterface::Show({Stack("egg", 2)});
    CHECK(The<UIGiftInterface>().IsOpened());
    CHECK(The<UIGiftInterface>().gifts.size() == 1);
    for (const char* name : {"UIUpgradeHotelInterface", "UIUpgradeTouristShopInterface", "SampleWindow"}) {
        CAPTURE(std::string(name));
        WindowBase* window = GUIManager::GetWindow(*Classes::Find(name));
        REQUIRE(window);
        window->Open();
        CHECK(window->IsOpened());
        window->GetObject()->FindChild("Close/Tap")->GetComponent<Button>()->onClick();
        CHECK_FALSE(window->IsOpened());
    }
    The<QuitButton>().onClick();
    CHECK(The<SampleWindow>().IsOpened());
    The<TimerInAnimation>().StartTimer();
    Frames(130);
    CHECK(The<TimerInAnimation>().timeText->text == Clocks::SecToTime(178));

    Player::Current()->SetLevel(10);
    Frames(130, 1);
    The<WebGLGateway>().ExtMessage("pause");
    CHECK(GUIManager::IsWindowOpened<UISuperFriendly>());
}
