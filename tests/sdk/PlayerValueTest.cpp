#include <doctest/doctest.h>

#include "engine/content/Content.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/User/PlayerValue.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

TEST_CASE("What the player bought and spent") {
    TestProfile profile;
    TestGame game;
    Player* player = game.LoadPlayer();
    PlayerValue* value = player->LifeTimeValue;
    int before = int(JSONHelper::Get<int>(value->Serialize(), "gem"));
    int gem = player->Items->Gems()->id();
    player->Items->AddItem(gem, 100, nullptr, StatisticTag::NONE);
    player->Items->RemoveItem(gem, 30, nullptr, StatisticTag::NONE);
    player->Items->AddItem(player->Items->Coins()->id(), 5, nullptr, StatisticTag::NONE);
    CHECK(value->Serialize().ToJson() == "{\"ltv\":0,\"gem\":" + std::to_string(before + 70) + "}");

    value->Deserialize(JsonObject::FromJson(R"({"ltv":4.99,"iaps":[
        {"pack":"a","price":0.99,"st":1,"dt":100}, {"pack":"a","price":1.99,"st":7,"dt":300},
        {"pack":"b","price":5,"st":0,"dt":900}]})"));
    CHECK(JSONHelper::Get<int>(value->Serialize(), "gem") == 2 * player->level());
    CHECK(value->GetBuyCount() == 2);
    CHECK(value->GetBuySum("a") == 298);
    CHECK(value->GetLastBuy("a") == 300);
    CHECK(value->GetLastBuy("") == 0);
    CHECK(value->PurchaseList[1].isoCurrencyCode == "USD");
    CHECK(value->Spending() == PlayerValue::SpendingType::IsPaying);

    value->Deserialize(JsonObject::FromJson(R"({"ltv":4.99,"gem":12})"));
    CHECK(value->PurchaseList.size() == 3);

    PlayerValue::PurchaseData bought;
    bought.addParams("receipt", "1", "unknown.sku", "EUR", 2);
    value->RegisterPurchase(bought);
    player->Save();
    CHECK(value->CrudeLTV() == doctest::Approx(5.99));
    profile.Reopen();
    player->Load();
    game.Frames(5);
    CHECK(value->PurchaseList.size() == 4);
    CHECK(value->PurchaseList[3].receipt == "receipt");
    CHECK(value->PurchaseList[3].status == PlayerValue::PurchaseStatus::Valid);
    CHECK(value->GetLastBuy("unknown.sku") > 0);
}
