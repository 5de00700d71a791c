#include "sdk/Scripts/Bubbles/BubbleNode.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"

#include <doctest/doctest.h>

#include <cmath>

#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/view/Camera.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/world/BoxCollider.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Bubbles/BalloonBubble.h"
#include "sdk/Scripts/Bubbles/ConfirmBubble.h"
#include "sdk/Scripts/Bubbles/HouseHintBubble.h"
#include "sdk/Scripts/Bubbles/ItemBubble.h"
#include "sdk/Scripts/Bubbles/ProgressBubble.h"
#include "sdk/Scripts/Bubbles/TextBubble.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "tests/game/TestTown.h"

namespace {

struct Corner : TestTown {
    Ref<SceneObject> house = Scenes::Active()->AddObject("house");

    // What is shown, newest first; those that are hidden stand in brackets.
    std::string Groups() {
        std::string names;
        for (const Ref<SceneObject>& group : Bubbles::GetBubbleNode(house)->Children()) {
            names += group->IsActive() ? group->name + " " : "(" + group->name + ") ";
        }
        return names;
    }
    BubbleGroup* Show(const char* name) {
        return Bubbles::ShowCustom(house, name, {Bubbles::BIcon(Icons::ok)});
    }
    // In a group of the template's name.
    template <class Kind>
    Ref<Kind> ShowAuthored(const char* name) {
        Ref<Bubble> bubble = Bubbles::BPrefab(Content::Template(name));
        Bubbles::ShowCustom(house, name, {bubble});
        return dynamic_cast<Kind*>(bubble.Get());
    }
    SceneObject* BubbleNode(const char* entity) {
        return Player::Current()->Entities->GetEntity(entity)->BubbleNode();
    }
};

}  // namespace

TEST_CASE_FIXTURE(Corner, "The newest group covers the others, and leaves them as they were") {
    Ref<BubbleGroup> first = Show("a");
    Show("b");
    Show("a");
    CHECK(Groups() == "a (b) (a) ");
    CHECK(Bubbles::Get(house, "a") != first);
    Bubbles::Hide(house, "a");
    CHECK(Groups() == "b (a) ");
    // Removing one that is covered shows the one below it.
    Show("c");
    Bubbles::Hide(house, "b");
    CHECK(Groups() == "c a ");
    Bubbles::Hide(house);
    CHECK(Groups() == "a ");
    // One without bubbles stays until all are removed.
    Bubbles::ShowCustom(house, "empty", {nullptr});
    Bubbles::Hide(house, "empty");
    CHECK(Groups() == "empty (a) ");
    Bubbles::Hide(first, 1);
    Bubbles::HideAll(house, false);
    Frames(120);
    CHECK(Groups() == "");

    // The shine is behind them all, and there once.
    SceneObject* node = Bubbles::GetBubbleNode(house);
    Bubbles::ShowShine(node);
    Show("a");
    Bubbles::ShowShine(node);
    CHECK(Groups() == "a shine ");
}

TEST_CASE_FIXTURE(Corner, "Bubbles fade before they go") {
    Show("a");
    Bubbles::HideAll(house, true);
    Frames(55);
    CHECK(Groups() == "a ");
    Frames(10);
    CHECK(Groups() == "");
    Bubbles::ShowIcon(house, Icons::ok, {}, 2);
    Frames(115);
    CHECK(Groups() == "_icon ");
    Frames(10);
    CHECK(Groups() == "");
}

TEST_CASE_FIXTURE(Corner, "Bubbles stand on an arc, upright and never mirrored") {
    // A mirrored picture that faces the camera.
    house->SetRotation(Quaternion::Euler(45, 225, 0));
    house->SetLocalScale({-2, 2, 2});
    BubbleGroup* group =
        Bubbles::ShowCustom(house, 3, {Bubbles::BIcon(Icons::ok), Bubbles::BIcon(Icons::cancel), nullptr});
    Frames(1);
    float angle = 20 * Maths::RadiansPerDegree;
    SceneObject* left = group->bubbles[0]->GetObject();
    CHECK(left->LocalPosition().x == doctest::Approx(-3 * std::sin(angle)));
    CHECK(left->LocalPosition().y == doctest::Approx(3 * std::cos(angle) - 3));
    CHECK(group->bubbles[1]->GetObject()->LocalPosition() == Vector3());
    SceneObject* object = group->GetObject();
    Vector3 right = object->ToWorld({1, 0, 0}) - object->Position();
    CHECK(Vector3::Dot(right, house->Rotation() * Vector3(1, 0, 0)) > 0.5f);
    CHECK(Bubbles::GetBubbleNode(house)->Position().y == doctest::Approx(2.65f));

    SceneObject* picture = left->FindChild("Picture/Frame/Icon");
    Quaternion upright = group->GetObject()->Rotation();
    CHECK(std::abs(Quaternion::Dot(picture->Rotation(), upright)) == doctest::Approx(1));
}

TEST_CASE_FIXTURE(Corner, "Of bubbles that overlap, the one that is seen there is tapped") {
    GameCamera::instance()->Zoom(GameCamera::ZoomLevel::Far, true);
    Ref<SceneObject> behind = Scenes::Active()->AddObject("behind");
    behind->SetPosition({1, 0, 0});
    for (const Ref<SceneObject>& one : {house, behind}) {
        Bubbles::ShowCustom(one, "drop", {Bubbles::BPrefab(Content::Template("bubble_drop"))});
    }
    Frames(30);
    for (const Ref<SceneObject>& one : {house, behind}) {
        SceneObject* bubble = Bubbles::Get(one, "drop")->bubbles[0]->GetObject();
        Vector3 middle =
            Camera::Main()->WorldToScreen(bubble->GetComponent<BoxCollider>()->WorldBounds().center);
        Ray ray = Camera::Main()->ScreenRay(Vector2(middle));
        CHECK(GameCamera::instance()->GetScreenPointObject(ray, 0) == bubble);
    }
}

TEST_CASE_FIXTURE(Corner, "The button for turning a building is there once") {
    int turns = 0;
    BubbleGroup* group = Bubbles::ShowConfirm(house, [&] { ++turns; });
    CHECK(Bubbles::ShowConfirm(house, {}) == group);
    group->GetBubbles<BubbleButton>().at(0)->OnTap();
    CHECK(turns == 1);
    CHECK(Groups() == "Confirm ");
}

TEST_CASE_FIXTURE(Corner, "Progress follows its event until the bubble is gone") {
    Event<float> progress;
    Ref<ProgressBubble> bubble = Bubbles::BProgress(progress);
    progress(0.5f);
    CHECK(bubble->curPorgress() == 0.5f);
    Bubbles::ShowCustom(house, {bubble});
    Bubbles::HideAll(house, false);
    progress(0.7f);
    CHECK(progress.IsEmpty());
    CHECK(TextBubble::BonusText(0.25f) == "+25%");
    CHECK(TextBubble::BonusText(0.125f) == "+12%");
    CHECK(TextBubble::BonusText(0.375f) == "+38%");
}

TEST_CASE_FIXTURE(Corner, "Every kind of bubble can be seen") {
    auto item = [](const char* name) { return ItemDatabase::instance()->Item(name)->icon; };
    Bubbles::ShowCustom(BubbleNode("bakery"), 2,
                        {Bubbles::BDrop(item("bread")), Bubbles::BDrop(item("cake"))});
    Bubbles::ShowCustom(BubbleNode("mill"), {Bubbles::BZzz()});
    Bubbles::ShowCustom(BubbleNode("barn"), {Bubbles::BSmile()});
    Bubbles::ShowCustom(BubbleNode("town_hall"), {Bubbles::BProgress(0.4f)});
    Bubbles::ShowCustom(BubbleNode("chicken_coop"), {Bubbles::BDrop(item("egg"))});
    Bubbles::ShowShine(BubbleNode("chicken_coop"));
    Bubbles::ShowCustom(BubbleNode("farm_house"), {Bubbles::BClock()});
    Bubbles::ShowCustom(BubbleNode("feed_factory"), {Bubbles::BText(0.25f)});
    Bubbles::ShowCustom(BubbleNode("house_1"), {Bubbles::BCustom(Icons::people)});
    Bubbles::ShowConfirm(BubbleNode("market_stall"), {});
    for (int icon = 0; icon <= int(Icons::flip); ++icon) CHECK(Bubbles::GetSprite(Icons(icon)));
    Frames(60);
    Picture("bubbles");
}

TEST_CASE_FIXTURE(Corner, "Idle workshops sleep, and a tap on a product collects it") {
    auto* bakery =
        Player::Current()
            ->Entities
            ->GetEntity<EntityProducer>([](EntityBase* entity) { return entity->name() == "bakery"; })
            .Get();
    auto shown = [&] {
        std::vector<IconBubble*> products = Bubbles::GetBubbles<IconBubble>(bakery->BubbleNode(), true);
        if (!products.empty()) return products.front()->icon->sprite->name;
        return std::string(Bubbles::GetBubbles<BubbleButton>(bakery->BubbleNode(), true).empty() ? ""
                                                                                                 : "sleeps");
    };
    Frames(90);
    CHECK(shown() == "sleeps");
    Picture("idle");

    // Work that begins within the second leaves it awake.
    bakery->jobs->AddJob(5, ItemDatabase::instance()->Item("bread")->id, 1);
    Frames(90);
    CHECK(shown() == "");
    Frames(300);
    CHECK(shown() == "icon_bread");
    Picture("bread");
    // Without room it stays, however often it is tapped.
    Items().AddItem(Stack("carrot", 999), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
    for (int tap = 0; tap < 3; ++tap) {
        Bubbles::GetBubbles<IconBubble>(bakery->BubbleNode(), true).front()->OnTap();
    }
    CHECK(shown() == "icon_bread");
    CHECK(bakery->BubbleNode()->ChildCount() == 1);
    Items().RemoveItem(Stack("carrot", 999), nullptr, StatisticTag::DEBUG);
    Bubbles::GetBubbles<IconBubble>(bakery->BubbleNode(), true).front()->OnTap();
    CHECK(Items().ItemCount("bread") == 1);
    Frames(90);
    CHECK(shown() == "sleeps");
    Picture("bread_taken");
}

TEST_CASE_FIXTURE(Corner, "A workshop's products stop shining when the time of their bonus ends") {
    auto* bakery = dynamic_cast<EntityProducer*>(Player::Current()->Entities->GetEntity("bakery").Get());
    const_cast<ComponentJobQueueSettings*>(bakery->jobs->Settings())->UseBonusTime = true;
    bakery->jobs->AddJob(5, ItemDatabase::instance()->Item("bread")->id, 1);
    bakery->jobs->DoCurrentJob();
    CHECK(bakery->BubbleNode()->FindChild("shine"));
    bakery->jobs->BonusActive = false;
    EntityProducer::OnBonusEnd(bakery);
    CHECK_FALSE(bakery->BubbleNode()->FindChild("shine"));
    CHECK(Bubbles::GetBubbles<IconBubble>(bakery->BubbleNode(), true).size() == 1);
}

TEST_CASE_FIXTURE(Corner, "The bubbles of somebody who has just appeared don't grow with him") {
    TweenScaleMulti::Begin(house, 0.3f, {1, 1, 1}, {{0.2f, 0.2f, 0.2f}, {1.1f, 1.1f, 1.1f}, {1, 1, 1}});
    Frames(1);
    CHECK(house->LocalScale().x < 0.5f);
    SceneObject* node = Bubbles::GetBubbleNode(house);
    Frames(30);
    CHECK(node->Scale().x == doctest::Approx(1));
    CHECK(node->Position().y == doctest::Approx(2.65f));
}

TEST_CASE_FIXTURE(Corner, "Hints stay as long as something is dragged, and balloons rise") {
    CHECK(Content::Read(R"(
template tag
    component Canvas
        worldSpace yes
    object Icon
        component RectangleNode
        component Image
    object Text
        component RectangleNode
        component Label
    object Bonus
        component RectangleNode
        component Label

template item_tag
    like tag
    component ItemBubble
        icon Icon
        textMesh Text
        panesTransform Icon

template house_tag
    like tag
    component HouseHintBubble
        icon Icon
        textProfit Text
        textBonus Bonus

template question
    component ConfirmBubble

template balloon_bubble
    component SpriteRenderer
    component BalloonBubble
        image .
        sprite balloon_blue balloon_red balloon_yellow
)",
                        "bubbles"));
    auto group = [&](const char* name) { return Bubbles::Get(house, name); };
    auto item = ShowAuthored<ItemBubble>("item_tag");
    item->Set(0.125f, Content::Find<Sprite>("icon_coin"));
    CHECK(item->textMesh->text == "+12%");
    // Once a building is put down, and once a recipe is let go.
    GameCamera::instance()->onDragEnd();
    CHECK_FALSE(group("item_tag"));
    ShowAuthored<ItemBubble>("item_tag")->SetReciept(3, nullptr);
    GameCamera::instance()->onDragEnd();
    CHECK(group("item_tag"));
    UIEventManager::onReciepeDragEnd(0, false);
    CHECK_FALSE(group("item_tag"));

    auto hint = ShowAuthored<HouseHintBubble>("house_tag");
    hint->Set(Player::Current()->Entities->GetEntity("mill")->GetViewComponent<EntityView>());
    CHECK(hint->icon->sprite == Content::Find<Sprite>("icon_flour"));
    CHECK(hint->textProfit->text == "1");
    GameCamera::instance()->onDragEnd();
    CHECK_FALSE(group("house_tag"));

    int answers = 0;
    auto question = ShowAuthored<ConfirmBubble>("question");
    question->Set([&] { ++answers; }, {});
    question->Confirm();
    question->Cancel();
    CHECK(answers == 1);

    auto balloon = ShowAuthored<BalloonBubble>("balloon_bubble");
    balloon->Reset();
    Frames(60);
    CHECK(balloon->GetObject()->LocalPosition().y == doctest::Approx(3).epsilon(0.05));
    CHECK(balloon->image->sprite);
}
