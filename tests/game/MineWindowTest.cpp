#include <doctest/doctest.h>

#include <algorithm>

#include "engine/interface/Label.h"
#include "game/Scripts/Mine/ToolLogic.h"
#include "game/Scripts/Mine/UIMine.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "tests/game/TestTown.h"

namespace {

// The town's mine, all of soil, with iron in the middle.
struct MineWindow : TestTown {
    Ref<EntityMine> mine;
    UIMine* window = nullptr;

    MineWindow() { Begin(); }
    void Begin() {
        mine = dynamic_cast<EntityMine*>(Player::Current()->Entities->GetEntityByID(651).Get());
        window = GUIManager::GetWindow<UIMine>();
    }
    void FillWithSoil() {
        JsonObject record = mine->Serialize();
        for (const LooseValue& value : JSONHelper::Get<JsonArray>(record, "t")) {
            JsonObject tile = value.AsObject();
            int y = JSONHelper::Get(tile, "y", 0) - mine->Local2Global(0);
            for (const char* key : {"b", "o", "h", "v"}) tile.Remove(key);
            if (y == 0) tile.Set("v", true);
            if (y < 4 && JSONHelper::Get(tile, "x", 0) == 3) tile.Set("o", 0);
        }
        mine->Deserialize(record);
    }
    void Open() {
        REQUIRE(GUIManager::OpenWindow<UIMine>(mine.Get()));
        Frames(60);
    }
    Vector2 OnScreen(const SceneObject* widget) {
        Vector2 place = widget->GetComponent<RectangleNode>()->Frame().origin;
        return {place.x, 720 - place.y};
    }
    Vector2 OnTile(int x, int row) { return OnScreen(window->GetTile(x, row)->GetObject()); }
    void Drag(int tool, int x, int row) {
        Press(OnScreen(Scenes::Find("Interface/Mine/Tools")->GetChild(tool)));
        Frames(2);
        Move(OnTile(x, row));
        Frames(12);
    }
    void Use(int tool, int x, int row) {
        Drag(tool, x, row);
        Release(OnTile(x, row));
        Frames(2);
    }
    void Finish() {
        while (!window->IsInteractable()) Frames(1);
    }
    int Count(const char* item) { return Items().ItemCount(item); }
};

}  // namespace

TEST_CASE_FIXTURE(MineWindow, "The player digs down with a pickaxe and gathers the ore") {
    FillWithSoil();
    Open();
    Picture("mine_0_open");
    Drag(0, 3, 0);
    Picture("mine_1_aim");
    Release(OnTile(3, 0));
    Frames(30);
    Picture("mine_2_strike");
    Finish();
    for (int row = 1; row < 4; ++row) {
        Use(0, 3, row);
        Finish();
    }
    CHECK(Count("pickaxe") == 6);
    CHECK(mine->Ores.size() == 4);
    Use(1, 3, 2);
    Frames(45);
    Picture("mine_3_rocket");
    Finish();
    CHECK(Count("rocket") == 1);

    // Ores fall through what was blasted. The lowest is taken, and the others follow.
    TapAt(OnTile(3, 3));
    CHECK(Count("iron_ore") == 1);
    // It is busy now.
    TapAt(OnTile(3, 2));
    CHECK(Count("iron_ore") == 1);
    Picture("mine_4_gathered");
    Finish();
    Use(0, 3, 4);
    Frames(70);
    Picture("mine_5_descends");
    Finish();
    CHECK(Scenes::Find("Interface/Mine/Depth/Value")->GetComponent<Label>()->text == "6");
    CHECK(window->GetTile(3, 3)->Target() == mine->Get(3, 3));

    Restart(60);
    Begin();
    CHECK(mine->Depth() == 6);
    CHECK(mine->Ores.size() == 3);
    CHECK(Count("iron_ore") == 1);
    CHECK(Count("pickaxe") == 5);
}

TEST_CASE_FIXTURE(MineWindow, "A tap on the mine repairs it, opens its tent, and then its window") {
    OpenLand();
    Give(mine->RepairInfo->Components);
    GameCamera::instance()->ShowInstant(mine->ViewObjectWorldPosition());
    auto tap = [&] {
        Frames(60);
        TapAt(TestTown::OnScreen(mine->ViewObjectWorldPosition() + Vector3(0, 1, 0)));
        Frames(60);
    };
    tap();
    Picture("mine_6_broken");
    REQUIRE(Tap("Dialog/Buttons/dialog_button_confirm"));
    mine->Job->DoCurrentJob();
    tap();
    Frames(200);
    Picture("mine_7_repaired");
    CHECK_FALSE(window->IsOpened());
    // It has brought a new level.
    GUIManager::CloseAllWindows(true);
    tap();
    CHECK(window->Target() == mine);
    // The lamp burns while there are tools.
    CHECK(mine->Anim->animator()->GetBool("IsEnabled"));
    for (const char* tool : {"pickaxe", "rocket", "bomb"})
        Items().RemoveItem(Items().GetItem(tool), nullptr, StatisticTag::DEBUG);
    CHECK_FALSE(mine->Anim->animator()->GetBool("IsEnabled"));
}

TEST_CASE_FIXTURE(MineWindow, "A missing tool is bought, and strikes where it was aimed") {
    FillWithSoil();
    Items().RemoveItem(Items().GetItem("pickaxe"), nullptr, StatisticTag::DEBUG);
    Open();
    Use(0, 5, 0);
    Frames(40);
    CHECK_FALSE(window->IsOpened());
    CHECK_FALSE(mine->Get(5, 0)->Transparent());
    int gems = Items().Gems()->Count;
    REQUIRE(Tap("Dialog/Buttons/dialog_button_default"));
    Frames(60);
    CHECK(window->IsOpened());
    CHECK(mine->Get(5, 0)->Transparent());
    CHECK(Items().Gems()->Count < gems);
    CHECK(Count("pickaxe") == 0);
}

TEST_CASE_FIXTURE(MineWindow, "The window keeps its mine") {
    FillWithSoil();
    Open();
    auto* other = EntityBase::Create(mine->EntityData(), {16, 0, 9}, 0, Player::Current()->Entities);
    CHECK_FALSE(window->Open(other));
    CHECK(window->Target() == mine);
    // Closed in the middle of it, it shows later how things have ended.
    Use(0, 0, 0);
    window->Close();
    Frames(60);
    CHECK(window->Open(nullptr));
    CHECK(window->Target() == mine);
    CHECK(window->IsInteractable());
    CHECK(window->GetTile(0, 0)->Target()->Transparent());
}

TEST_CASE_FIXTURE(MineWindow, "A full storage doesn't hold the mine up") {
    FillWithSoil();
    mine->Hit(9, {mine->Get(3, 0)});
    const PlayerItems::Storage* storage = Items().GetStorage(Stack("iron_ore", 1)->id());
    Items().AddItem(Stack("iron_ore", storage->Size() - storage->CurrentAmount()), nullptr,
                    StatisticTag::DEBUG);
    Open();
    for (int row = 0; row < 5; ++row) {
        Use(0, 5, row);
        Finish();
    }
    CHECK(mine->Depth() == 6);
}

TEST_CASE_FIXTURE(MineWindow, "A tool that is let go beside the grid strikes nothing") {
    FillWithSoil();
    Open();
    // While another finger rests on a tile.
    Press(OnTile(3, 0));
    Press(OnScreen(Scenes::Find("Interface/Mine/Tools")->GetChild(0)), 1);
    Frames(2);
    Move({1200, 300}, 1);
    Frames(4);
    Release({1200, 300}, 1);
    Frames(4);
    CHECK_FALSE(mine->Get(3, 0)->Transparent());
}

TEST_CASE_FIXTURE(MineWindow, "A tool that strikes nothing isn't lost") {
    FillWithSoil();
    const auto& types = mine->Settings()->TileTypes;
    auto hard = std::ranges::find_if_not(types, &EntityMineSettings::BlockType::IsDestructable);
    mine->Get(1, 0)->SetBlock(&*hard, hard->HP);
    mine->Hit(9, {mine->Get(5, 0)});
    Open();
    const int pickaxes = Count("pickaxe");
    // A hard stone, an open place, and earth that is still in the dark.
    for (auto [x, row] : {std::pair(1, 0), {5, 0}, {3, 3}}) {
        Use(0, x, row);
        Frames(200);
    }
    CHECK(Count("pickaxe") == pickaxes);
}
