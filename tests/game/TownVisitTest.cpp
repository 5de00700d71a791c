#include <doctest/doctest.h>

#include <atomic>
#include <fstream>

#include "engine/device/BuildSettings.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Progress/UIDailyBonus.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "game/Scripts/GUI/Windows/Storage/StorageItem.h"
#include "game/Scripts/GUI/Windows/Storage/UINewStorage.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/TabItem.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/PlayerStoredOptional.h"
#include "sdk/Scripts/User/PlayerValue.h"
#include "sdk/Scripts/User/Players.h"
#include "sdk/Scripts/User/zipLoader.h"
#include "tests/TestServer.h"
#include "tests/game/TestTown.h"

namespace {

const TextMap theirTown{{"en", "{}"}, {"lvl", "5"}};

struct VisitingTown : TestTown {
    VisitingTown() { Player::Current()->Save(); }

    void BuyHouse() {
        REQUIRE(Items().RemoveItem(Items().Coins(), nullptr, StatisticTag::BUILD));
        EntityBase::Create(House(), {3, 0, 3}, 0, Player::Current()->Entities);
    }
    // How many houses there are, and whether there is money.
    std::string Belongings() {
        std::size_t houses = Player::Current()->Entities->GetEntities(House()).size();
        return std::to_string(houses) + (Items().Coins()->Count > 0 ? " and money" : "");
    }
    void ReturnHome() {
        REQUIRE(Player::Active() != Player::Current());
        Frames(60);
        // Whatever forbade it, it may be allowed again by now.
        Player::Current()->Save();
        Players::ReturnHome();
        Frames(60);
        REQUIRE(Player::Active() == Player::Current());
    }

private:
    static const EntityData* House() { return EntityDatabase::instance()->Item("house_1"); }
};

}  // namespace

// A part that, like a quest, pays once for a new building.
struct Errand : PlayerStoredOptional {
    bool isPaid = false;

    void Begin() { EntityBase::OnEntityCreate.Add(this, &Errand::Pay); }
    void Pay(EntityBase*) {
        if (std::exchange(isPaid, true)) return;
        PlayerItems* items = ::Player::Current()->Items;
        items->AddItem(items->Gems()->id(), 10, nullptr, StatisticTag::QUEST);
    }
    void OnDeactivated() override { EntityBase::OnEntityCreate.Remove(this, &Errand::Pay); }
    JsonObject Serialize() override { return {{"p", isPaid}}; }
    void Deserialize(const JsonObject& section) override { isPaid = JSONHelper::Get(section, "p", false); }
};

TEST_CASE_FIXTURE(VisitingTown, "what appears in a friend's town earns nothing") {
    Classes::Add<Errand, PlayerStoredOptional>().Text("NameShort", "errand").Text("NameFull", "Errand");
    ServerDataTransfer::SaveDataOnPref("42", Player::param(), "42");
    auto* errand = Player::Current()->AddComponent<Errand>();
    int gems = Items().Gems()->Count;
    for (int visit = 0; visit < 2; ++visit) {
        errand->Begin();
        Players::LoadFriend("42");
        ReturnHome();
    }
    CHECK(Items().Gems()->Count == gems);
}

// What the town's template holds must survive a load in a second player.
TEST_CASE("The sample town is the same after a visit to a friend") {
    TestTown town;
    Player* home = Player::Current();
    auto sections = [] {
        JsonObject entities = JsonObject::FromJson(Player::param()["en"]);
        // Who comes and goes takes free numbers in any order.
        entities.Remove("fid");
        return entities.ToJson() + Player::param()["it"];
    };
    town.Items().AddItem(town.Items().Coins()->id(), 77, nullptr, StatisticTag::NONE);
    home->Save();
    std::string before = sections();
    std::size_t buildings = home->Entities->GetEntities().size();
    CHECK(buildings > 10);

    TextMap theirs = Player::param();
    theirs["lvl"] = "5";
    theirs["it"] = "{}";
    ServerDataTransfer::SaveDataOnPref("42", theirs, "42");
    Players::LoadFriend("42", "Ann");
    town.Frames(60);
    Player* guest = Player::Active();
    CHECK(guest != home);
    CHECK(guest->Loaded());
    CHECK(guest->level() == 5);
    CHECK(guest->Entities->GetEntities().size() == buildings);
    CHECK(guest->Components.size() == home->Components.size());
    // It says in any town why nobody comes in.
    guest->Entities->GetEntity("town_hall")->GetData<ComponentMapObjectData>()->OnObjectSelect();
    CHECK(SoaringText::instance()->IsActive());

    Players::ReturnHome();
    town.Frames(60);
    CHECK(Player::Active() == home);
    CHECK(home->Loaded());
    home->Save();
    CHECK(sections() == before);
}

TEST_CASE("what is made at home during a visit is done once") {
    TestTown town;
    Player* home = Player::Current();
    home->SetLevel(3);
    int finished = 0;
    // Apples ripen in both towns.
    ComponentJobQueueData::OnGlobalProduceFinish.Add(home, [&](ComponentJobQueueData*, SharedJob job) {
        finished += job->AsItem == ItemDatabase::instance()->Item("bread");
    });
    auto bakery = [home] { return home->Entities->GetEntity("bakery")->GetData<ComponentJobQueueData>(); };
    REQUIRE(bakery()->AddJob(ItemDatabase::instance()->Item("bread")));

    ServerDataTransfer::SaveDataOnPref("42", {{"lvl", "5"}}, "42");
    Players::LoadFriend("42", "Ann");
    town.Frames(60);
    town.Wait(1000);
    CHECK(finished == 0);
    // Nor is anything of it to be seen, whoever wants to show it.
    CHECK_FALSE(home->Entities->GetEntity("bakery")->ViewObjectCreate());
    Players::ReturnHome();
    town.Frames(60);
    CHECK(finished == 1);
    CHECK(bakery()->GetDrop().size() == 1);
    for (const Ref<EntityBase>& entity : home->Entities->GetEntities()) CHECK(entity->ViewObject);
}

TEST_CASE_FIXTURE(VisitingTown, "a visit while saving is forbidden gives a new house back with its price") {
    std::string before = Belongings();
    ServerDataTransfer::SaveDataOnPref("42", theirTown, "42");
    {
        Subscription veto = Player::CanSave.Subscribe([](bool& allowed) { allowed = false; });
        BuyHouse();
        Players::LoadFriend("42");
    }
    ReturnHome();
    CHECK(Belongings() == before);
}

TEST_CASE_FIXTURE(VisitingTown, "what is bought until the friend's town arrives is there after the visit") {
    std::atomic<bool> isBought = false;
    TestServer server;
    server->Post(".*", [&](const httplib::Request&, httplib::Response& response) {
        while (!isBought) std::this_thread::yield();
        response.set_content(zipLoader().getZip("43", theirTown), "application/octet-stream");
    });
    server.Start();
    std::ifstream settings("content/settings.txt");
    std::ofstream(folder + "/settings.txt")
        << settings.rdbuf() << "\nserver.address = " << server.Address("/") << "\n";
    BuildSettings::Open(folder + "/settings.txt");

    Players::LoadFriend("43");
    Frames(3);
    BuyHouse();
    std::string bought = Belongings();
    UIDialog::Show("", "", {UIDialog::ButtonConfirm({})});
    isBought = true;
    for (int i = 0; i < 3000 && Player::Active() == Player::Current(); ++i) {
        Frames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    BuildSettings::Open("content/settings.txt");
    // It would sell things for a town that isn't there.
    CHECK_FALSE(GUIManager::IsWindowOpened<UIDialog>());
    ReturnHome();
    CHECK(Belongings() == bought);
}

TEST_CASE_FIXTURE(VisitingTown, "what belongs to the own town can't be sold or taken in a friend's") {
    EntitiesController& town = *Player::Current()->Entities;
    town.AddEntityInStorage(town.GetEntity("house_1"));
    auto buildingsForSale = [&] {
        UINewStorage::Show(Items().GetStorage(Stack("axe", 1)->id()));
        TabItem::onClick(2);
        Frames(60);
        int count = 0;
        for (const StorageItem* cell : Scenes::FindComponents<StorageItem>())
            count += cell->GetObject()->IsActiveInScene() && cell->EntityType();
        return count;
    };
    CHECK(buildingsForSale() == 1);
    // It opens when nothing is in its way.
    GUIManager::Instance()->OpenWindowQueued<UIDailyBonus>();
    ServerDataTransfer::SaveDataOnPref("42", theirTown, "42");
    Players::LoadFriend("42");
    Frames(60);
    CHECK_FALSE(GUIManager::GetOpened<UIDailyBonus>());
    CHECK(buildingsForSale() == 0);
    ShopWindow::Show();
    CHECK_FALSE(GUIManager::GetOpened<ShopWindow>());
    ReturnHome();
    CHECK(buildingsForSale() == 1);
}

TEST_CASE_FIXTURE(VisitingTown,
                  "gems bought in a friend's town are saved with the record of their purchase") {
    ServerDataTransfer::SaveDataOnPref("42", theirTown, "42");
    Players::LoadFriend("42");
    Frames(60);
    int gems = Items().Gems()->Count;
    Items().AddItem(Items().Gems()->id(), 10, nullptr, StatisticTag::PURCHASE);
    PlayerValue::PurchaseData purchase;
    purchase.transactionId = "first";
    Player::Current()->LifeTimeValue->RegisterPurchase(purchase);
    Restart(10);
    CHECK(Items().Gems()->Count == gems + 10);
    CHECK(Player::Current()->LifeTimeValue->PurchaseList.size() == 1);
}
