/*
 * Exercises the small helpers of the sdk one by one: text formatting, line clipping, delayed
 * calls, object lookup and delegates, then content reading, bundle records and the components that
 * react to a new version. Most cases stand on the ItemsTown fixture, which supplies a running
 * scene with a player and lets frames and clock time pass separately. Cases that feed in bad
 * content announce the error they expect before they cause it.
 */
#include "engine/world/BoxCollider.h"
#include "game/Tovrana/VCFreeArea.h"
#include "sdk/Scripts/Bank/VirtualGood.h"
#include "sdk/Scripts/Config/BankBundles.h"
#include "sdk/Scripts/Config/BundleManager.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueSettings.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/DebugUtils.h"
#include "sdk/Scripts/Tools/Delegates.h"
#include "sdk/Scripts/Tools/GUIHelper.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/Tools/StringUtils.h"
#include "sdk/Scripts/Tools/TempObject.h"
#include "sdk/Scripts/VersionControl/VCPackReactor.h"
#include "tests/sdk/ItemsTown.h"

TEST_CASE("texts for players and links") {
    // Spaces split off the last two groups of three digits at most, so a number of ten digits
    // keeps four in front.
    for (auto [amount, text] : {std::pair{0, "0"},
                                {999, "999"},
                                {12045, "12 045"},
                                {1002045, "1 002 045"},
                                {1234567890, "1234 567 890"}}) {
        CHECK(StringUtils::formatPrice(amount) == text);
    }
    CHECK(DebugUtils::DumpObj(std::vector{1, 2, 3}) == "1,2,3");
    // Empty strings at either end leave no comma behind, but one in the middle does.
    CHECK(DebugUtils::DumpObj(std::vector<std::string>{"", "a", "", "b", ""}) == "a,,b");
    // Each byte of a UTF-8 character is escaped by itself, with small hex digits, and a space
    // becomes %20 rather than a plus.
    CHECK(StringUtils::EscapeURL("a b+c\n\xC3\xA9~") == "a%20b%2bc%0a%c3%a9~");
    // One "(Clone)" is taken off the end, and nothing else: a space before it stays, a second one
    // stays, and a name that consists of it alone is left whole.
    for (auto [name, prefab] : {std::pair{"House(Clone)", "House"},
                                {"House", "House"},
                                {"House (Clone)", "House "},
                                {"A(Clone)(Clone)", "A(Clone)"},
                                {"(Clone)", "(Clone)"}}) {
        SceneObject* object = Create<SceneObject>(name);
        CHECK(Extensions::GetPrefabName(object) == prefab);
        DestroyNow(object);
    }
}

TEST_CASE("lines are cut at the edges of their group") {
    struct Case {
        Vector2 from, to;
        bool isSeen;
        Vector2 cutFrom, cutTo;
    };
    Rect bounds(10, 10, 20, 10);
    // The bounds reach from 10 to 30 across and from 10 to 20 down, so the first line is cut to x
    // = 10 and x = 30. The last line passes outside the corner at (10, 10): its points have x + y
    // = 12, the corner has 20. Neither end alone rules that line out, since one lies to the left
    // and the other above.
    for (Case c : {Case{{0, 15}, {40, 15}, true, {10, 15}, {30, 15}},
                   {{12, 12}, {14, 18}, true, {12, 12}, {14, 18}},
                   {{20, 30}, {20, 15}, true, {20, 20}, {20, 15}},
                   {{5, 0}, {5, 40}, false, {5, 0}, {5, 40}},
                   {{0, 12}, {12, 0}, false, {0, 12}, {12, 0}}}) {
        // The two points are changed in place; a line that isn't seen has to keep its ends as they
        // were.
        CHECK(GUIHelper::segment_rect_intersection(bounds, c.from, c.to) == c.isSeen);
        CHECK(c.from == c.cutFrom);
        CHECK(c.to == c.cutTo);
    }
}

struct WakingCaller : Component {
    inline static int calls = 0;
    void OnWake() override {
        // The request is made while AddComponent is still at work on this very component, so it
        // must not depend on the waking being finished.
        Extensions::CallTimeout(this, [] { ++calls; });
    }
};

TEST_CASE_FIXTURE(ItemsTown, "a component may ask for a call while it wakes") {
    WakingCaller::calls = 0;
    Scenes::Active()->AddObject("caller")->AddComponent<WakingCaller>();
    Frames(2);
    CHECK(WakingCaller::calls == 1);
}

TEST_CASE_FIXTURE(ItemsTown, "calls wait for game time, or for the clock") {
    std::string calls;
    // Without a delay the call comes in the next frame. The other two count differently: 2.5
    // seconds of game time, which only frames add to, and 3.9 seconds of the clock, which the jump
    // by 100 below makes due at once.
    Extensions::CallTimeout(player, [&] { calls += "next "; });
    Extensions::CallTimeout(
        player, [&] { calls += "game "; }, 2.5f);
    Extensions::CallTimeoutByClock(
        player, [&] { calls += "clock "; }, 3.9f);
    Frames(1);
    CHECK(calls == "next ");
    // The game was in the background: no game time passed.
    Time::SetUnix(Time::UnixExact() + 100);
    Frames(70);
    CHECK(calls == "next clock ");
    // With these frames 161 have passed, enough for the 2.5 seconds of game time that 71 didn't
    // fill.
    Frames(90);
    CHECK(calls == "next clock game ");

    player->SetEnabled(false);
    // A disabled component gets no call: the returned handle is empty, and enabling the player
    // again doesn't bring the call back.
    CHECK_FALSE(Extensions::CallTimeout(player, [&] { calls += "never "; }));
    player->SetEnabled(true);
    RoutineHandle slot;
    Extensions::StartCoroutine(player, Extensions::Caller([&] { calls += "first "; }, 0), slot);
    // Starting into a slot that is in use replaces the routine waiting there, so "first" is never
    // added.
    Extensions::StartCoroutine(player, Extensions::Caller([&] { calls += "second "; }, 0), slot);
    Frames(2);
    CHECK(calls == "next clock game second ");
}

TEST_CASE_FIXTURE(ItemsTown, "objects are found below others, and components are copied by their class") {
    SceneObject* root = Scenes::Active()->AddObject("root");
    SceneObject* child = Create<SceneObject>("child");
    SceneObject* grandchild = Create<SceneObject>("grandchild");
    child->SetParent(root);
    grandchild->SetParent(child);
    CHECK(Extensions::FindChild(root, "child") == child);
    // FindChild looks at direct children alone, while FindChildGameObject goes down through the
    // levels.
    CHECK_FALSE(Extensions::FindChild(root, "grandchild"));
    CHECK(Extensions::FindChildGameObject(root, "grandchild") == grandchild);
    child->SetActive(false);
    // The grandchild is active itself, but an inactive parent hides what is below it.
    CHECK_FALSE(Extensions::FindChildGameObject(root, "grandchild"));

    auto* area = Extensions::GetComponentForced<VCFreeArea>(root);
    area->EntitiesToIgnore = {7};
    // The first call had to add the component; the second must return that same one and not add
    // another.
    CHECK(Extensions::GetComponentForced<VCFreeArea>(root) == area);
    // The copy is made by the class of the given component, known here only at run time, and takes
    // over its fields. Without a match the cast gives null, so REQUIRE stops before the next line
    // uses it.
    auto* copy = dynamic_cast<VCFreeArea*>(Extensions::AddComponent(child, area));
    REQUIRE(copy);
    CHECK(copy->EntitiesToIgnore == area->EntitiesToIgnore);
    // A Player can't take over the fields of another class, so nothing is returned.
    CHECK_FALSE(Extensions::GetCopyOf(player, area));

    root->AddComponent<TempObject>();
    child->SetActive(true);
    child->AddComponent<TempObject>();
    // Once the child has its TempObject, the one on the root is gone.
    CHECK_FALSE(root->GetComponent<TempObject>());
    CHECK(child->GetComponent<TempObject>());
}

TEST_CASE("the first handler of any event runs all waiting actions") {
    Event<int> first;
    Event<> second;
    std::string calls;
    Subscription one = first.Subscribe(Delegates::Make(first, [&] { calls += "a"; }));
    Subscription two = second.Subscribe(Delegates::Make(second, [&] { calls += "b"; }));
    // The action made for the first event runs here too, and before the other, since they run in
    // the order they were made. Each runs once, so the first event finds nothing left to do.
    second();
    CHECK(calls == "ab");
    first(1);
    CHECK(calls == "ab");
}

TEST_CASE_FIXTURE(ItemsTown, "content that names a missing class is reported with its line") {
    ExpectError("There is no class \"Dodo\"");
    auto* table = Create<EntityDatabase>();
    CHECK(Content::ReadFields(*table, "DefaultBehaviour EntityDefault", "good.town"));
    CHECK_FALSE(
        Content::ReadFields(*table, "categorySettings\n    -\n        CustomBehaviour Dodo", "bad.town"));
    // The line is counted within the text: CustomBehaviour stands on its third line.
    CHECK(Content::Faults().back() == "bad.town:3: There is no class \"Dodo\"");
    CHECK(table->DefaultBehaviour.ToString() == "EntityDefault");
    // The entry exists although its class is unknown, so whoever reads the table has to expect a
    // null type. The field read before the fault keeps its value.
    CHECK(table->categorySettings[0].CustomBehaviour.Type() == nullptr);
    DestroyNow(table);
}

TEST_CASE_FIXTURE(ItemsTown, "a broken formula is reported with its line, or things would be free") {
    ExpectError("\"clamp(L, 1, 5)\" is no formula");
    auto* settings = Create<ComponentJobQueueSettings>();
    CHECK(Content::ReadFields(*settings, "SlotPrice \"i * 10\"", "good.town"));
    CHECK_FALSE(Content::ReadFields(*settings, "SlotPrice \"clamp(L, 1, 5)\"", "bad.town"));
    CHECK(Content::Faults().back().starts_with("bad.town:1: "));
    DestroyNow(settings);
}

TEST_CASE_FIXTURE(ItemsTown, "the store decides which record of the build counts") {
    auto* manager = Scenes::Active()->AddObject("bundles")->AddComponent<BundleManager>();
    std::string identifier = CurrentBundle::identifier();
    // Both records carry the same bundle, so the platform alone tells them apart.
    manager->bundleList = {
        {.bundle = identifier, .platform = PlatformType::ANDROID},
        {.bundle = identifier, .platform = PlatformType::AMAZON, .AdsKeywords = "farm  town"}};
    CurrentBundle::SetPlatform(PlatformType::AMAZON);
    CHECK(BundleManager::AppLink() == "amzn://apps/android?p=" + identifier);
    // The keywords are split at each single space, so two spaces in a row leave an empty one
    // between them.
    CHECK(BundleManager::AdsKeywords() == std::vector<std::string>{"farm", "", "town"});
    manager->bundleList.pop_back();
    // With the AMAZON record gone, the ANDROID record of the same bundle serves instead, though
    // the platform is still AMAZON.
    CHECK(BundleManager::AppLink() == "market://details?id=" + identifier);
    CHECK(BundleManager::ProfileFolder().empty());

    // Two products of this price; a half is rounded to the even neighbour.
    VirtualGood* good = BankBundles::getByTag("purse");
    good->_price = 2.5f;
    for (int i = 0; i < 2; i++) BankBundles::AddBuy(good->tag());
    std::string info = CurrentBundle::fullInfo();
    CHECK(info.find("\r\nbundle: " + identifier + " v.1.0(1) for AMAZON u") != std::string::npos);
    // Each 2.5 is rounded to 2 before it is added, which gives 4. Rounding the sum would give 5,
    // and rounding halves up would give 6.
    CHECK(info.ends_with("\r\nFBID: n/c IAP: amo: 4 pcs:2\r\n"));
}

struct TestPack : VCPackBase {};
struct TestPackReactor : VCPackReactor<TestPack> {
    std::string applied;
    void ApplyPack(Player*, const TestPack& pack) override { applied += pack.UpdateTo.ToString() + " "; }
};

TEST_CASE_FIXTURE(ItemsTown, "packs of versions between the profile's and the running one are applied") {
    auto* reactor = Scenes::Active()->AddObject("packs")->AddComponent<TestPackReactor>();
    reactor->Packs.resize(4);
    GameVersion current = GameVersion::Current();
    // One version for each side of both limits: the profile's own 0.3 is left out, 0.7 lies
    // between, the running version is still included and the next minor one isn't.
    GameVersion versions[] = {{0, 3}, {0, 7}, current, {current.Major, current.Minor + 1}};
    for (std::size_t i = 0; i < 4; i++) reactor->Packs[i].UpdateTo = versions[i];
    player->VersionLoaded = GameVersion(0, 3);
    Player::OnVersionChanged(player, player->VersionLoaded);
    CHECK(reactor->applied == "0.7 " + current.ToString() + " ");
}

TEST_CASE_FIXTURE(ItemsTown, "a new version clears its ground once") {
    SceneObject* object = Scenes::Active()->AddObject("area");
    auto* area = object->AddComponent<VCFreeArea>();
    area->Collider = object->AddComponent<BoxCollider>();
    area->Collider->size = {4, 1, 4};
    area->TargetVersion = GameVersion::Current();
    const EntityData* house = Row("house");
    // This house stands right on the corner, 2 being half of the collider's 4, and far above it:
    // edges count as inside and height doesn't matter.
    Build(house, {2, 50, -2});
    EntityBase* ignored = Build(house);
    Build(house, {2.1f, 0, 0});
    area->EntitiesToIgnore = {ignored->ID()};
    CHECK(area->IsInside({2, 50, -2}));
    std::vector<Vector3> stays = {{1, 0, 1}};
    // The place must lie within the area and not too near one that stays: 1.4 is 0.4 away from x =
    // 1 and too close, 1.5 is far enough, and 2.1 is over the edge.
    for (auto [x, isInside] : {std::pair{1.4f, false}, {1.5f, true}, {2.1f, false}}) {
        CHECK(area->IsInside({x, 0, 1}, stays) == isInside);
    }

    Player::OnVersionChanged(player, GameVersion::Current());
    CHECK(player->Entities->GetEntities().size() == 3);
    // Coming from 0.9, the corner house goes to storage. The ignored one and the one at 2.1
    // remain; the call before, with the running version, moved nothing.
    Player::OnVersionChanged(player, GameVersion(0, 9));
    CHECK(player->Entities->GetEntities().size() == 2);
    CHECK(player->Entities->GetEntitiesInStorage().size() == 1);
}
