/*
 * Turns the icons over a bakery into a short string and checks it while products are made and
 * claimed. A test sets the table's options on the prefab first and then calls Begin, which builds
 * the bakery from it. Make adds products after that, and Icons reads the view of the finished
 * building, not the prefab.
 */
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Entities/ItemTableController.h"
#include "tests/sdk/ItemsTown.h"

namespace {

// A bakery with icons over it, which show as letters what they stand for.
struct TableTown : ItemsTown {
    SceneObject* view = Create<SceneObject>("bakery");
    ItemTableController* settings = view->AddComponent<ItemTableController>();
    ComponentJobQueueData* queue = nullptr;
    // The null entry makes an active icon without a picture show up as a question mark.
    std::map<const Sprite*, char> letters{{nullptr, '?'}};

    TableTown() { view->AddComponent<EntityView>(); }
    ~TableTown() {
        DestroyNow(view);
        for (auto& [sprite, letter] : letters) DestroyNow(const_cast<Sprite*>(sprite));
    }

    const Sprite* Picture(char letter) {
        auto* sprite = Create<Sprite>();
        sprite->area = {0, 0, 64, 64};
        letters[sprite] = letter;
        return sprite;
    }
    void Begin(int iconCount) {
        for (int i = 0; i < iconCount; ++i) {
            auto* icon = Create<SceneObject>("icon");
            icon->SetActive(false);
            icon->SetParent(view);
            icon->AddComponent<SpriteRenderer>();
            settings->icons.emplace_back(icon->AddComponent<TableItem>());
        }
        for (auto [id, letter] : {std::pair(wheat, 'w'), {bread, 'b'}})
            const_cast<ItemData*>(ItemDatabase::instance()->Item(id))->icon = Picture(letter);
        EntityData* row = Row("bakery");
        row->prefab = view;
        EntityBase* bakery = Build(row);
        queue = bakery->GetData<ComponentJobQueueData>();
        Frames(2);
    }
    SceneObject* Shown() { return queue->Entity()->ViewGameObject(); }
    void Make(int id, int count) {
        // The job is finished by the next call without its 10 seconds passing, so products appear
        // in the order of the calls.
        queue->AddJob(10, id, count);
        queue->DoCurrentJob();
    }
    // One letter for each icon: large ones can be tapped, a dot shows nothing.
    std::string Icons() {
        std::string shown;
        for (const Ref<TableItem>& icon : Shown()->GetComponent<ItemTableController>()->icons) {
            bool isSeen = icon->GetObject()->IsActive();
            char letter = isSeen ? letters[icon->GetComponent<SpriteRenderer>()->sprite] : '.';
            // Dots and digits have no capital form, so only letters tell whether an icon can be
            // tapped.
            shown += icon->IsClickable() ? char(std::toupper(letter)) : letter;
        }
        return shown;
    }

    static constexpr int wheat = 10;
};

}  // namespace

TEST_CASE_FIXTURE(TableTown, "Products keep their icons, and the next ones take what is free") {
    Begin(2);
    CHECK(Icons() == "..");
    Make(wheat, 2);
    Make(bread, 1);
    Make(bread, 1);
    // Three products share two icons, so the second bread waits unseen.
    CHECK(Icons() == "wb");
    // The wheat frees the first icon and the waiting bread takes it.
    queue->ClaimDrop(queue->GetDrop()[0]);
    CHECK(Icons() == "bb");
    // The first drop is now the older bread, which holds the second icon. That one empties, and
    // the other bread stays where it is.
    queue->ClaimDrop(queue->GetDrop()[0]);
    CHECK(Icons() == "b.");
}

TEST_CASE_FIXTURE(TableTown, "Each unit has an icon of its own") {
    settings->SplitDrop = true;
    Begin(4);
    Make(wheat, 3);
    CHECK(Icons() == "www.");
    // The middle icon is tapped, but the last one empties: the units left close up instead of
    // leaving a gap.
    CHECK(Shown()->GetComponent<ItemTableController>()->icons[1]->TryClaim());
    CHECK(Icons() == "ww..");
    CHECK(items->ItemCount(wheat) == 1);
}

TEST_CASE_FIXTURE(TableTown, "One product at a time can be tapped, with a pause after each claim") {
    settings->ActiveTimeout = 2;
    settings->GrowthFrames = {Picture('0'), Picture('1')};
    Begin(3);
    Make(wheat, 1);
    CHECK(Icons() == "W..");
    Make(bread, 1);
    // A product that waits for its turn shows the last growth frame.
    CHECK(Icons() == "W1.");
    CHECK(queue->ClaimDrop(queue->GetDrop()[0]));
    CHECK(Icons() == ".1.");
    CHECK_FALSE(queue->ClaimDrop(queue->GetDrop()[0]));
    Wait(1);
    // A new one changes nothing about it.
    Make(wheat, 1);
    CHECK(Icons() == "11.");
    CHECK_FALSE(queue->ClaimDrop(queue->GetDrop()[0]));
    Wait(2);
    // Three seconds have passed since the claim, more than the pause of 2. The turn goes to the
    // older bread, although the new wheat stands in the icon before it.
    CHECK(Icons() == "1B.");
    CHECK(queue->ClaimDrop(queue->GetDrop()[0]));
}

TEST_CASE_FIXTURE(TableTown, "A product grows in the building's frames") {
    settings->UseGrowthAnimation = true;
    for (char frame : {'0', '1', '2', '3', '4'}) settings->GrowthFrames.push_back(Picture(frame));
    Begin(1);
    queue->AddJob(10, bread, 1);
    std::string frames = Icons();
    for (int i = 0; i < 9; ++i) {
        Wait(1);
        frames += Icons();
    }
    // Five frames share 10 seconds, so each lasts two: seconds 0 and 1 show frame 0, seconds 8 and
    // 9 show frame 4.
    CHECK(frames == "0011223344");
    Wait(1);
    CHECK(Icons() == "b");
}
