#include "engine/view/View.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <string>

#include "engine/view/Camera.h"
#include "engine/view/Painter.h"
#include "engine/view/Renderer.h"
#include "engine/view/Screen.h"
#include "engine/view/SortingGroup.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/view/WorldText.h"
#include "tests/TestScene.h"

namespace {

std::string drawn;
struct Marker : Renderer {
    void Draw(Painter&, const CameraMath&) override { drawn += GetObject()->name; }
};

Picture DrawFrame() {
    Screen screen("test", 64, 64, false);
    Painter painter(screen);
    View::SetSize({64, 64});
    View::SetPainter(&painter);
    View::DrawFrame();
    View::SetPainter(nullptr);
    return screen.Read();
}

}  // namespace

TEST_CASE("far things are drawn first, and a group is drawn as one thing") {
    TestScene world;
    world.scene->AddObject("camera")->AddComponent<Camera>();
    auto add = [&](const char* name, float distance, SceneObject* parent = nullptr) {
        SceneObject* object = world.scene->AddObject(name);
        object->SetPosition({0, 0, distance});
        if (parent) object->SetParent(parent);
        return object;
    };
    add("n", 2)->AddComponent<Marker>();
    SceneObject* group = add("group", 5);
    group->AddComponent<SortingGroup>();
    add("a", 1, group)->AddComponent<Marker>();
    add("b", 9, group)->AddComponent<Marker>();
    add("f", 7)->AddComponent<Marker>();
    add("t", 8)->AddComponent<Marker>()->sortingOrder = 1;

    drawn.clear();
    DrawFrame();
    CHECK(drawn == "fbant");
}

TEST_CASE("what stands side by side keeps its order while the view moves") {
    TestScene world;
    SceneObject* camera = world.scene->AddObject("camera");
    camera->AddComponent<Camera>();
    camera->SetRotation(Quaternion::Euler(45, 225, 0));
    for (int place = 0; place < 9; ++place) {
        SceneObject* object = world.scene->AddObject(std::string(1, char('a' + place)));
        object->SetPosition({7.3f + float(place) * 0.7f, 0, 16.9f - float(place) * 0.7f});
        object->AddComponent<Marker>();
    }
    std::string first;
    for (int step = 0; step < 50; ++step) {
        camera->SetPosition({160 + float(step) * 0.0137f, 212, 160 - float(step) * 0.0071f});
        drawn.clear();
        DrawFrame();
        if (step == 0) first = drawn;
        CHECK(first.size() == 9);
        CHECK(drawn == first);
    }
}

TEST_CASE("a text that names no font is seen") {
    TestScene world;
    world.scene->AddObject("camera")->AddComponent<Camera>()->background = Color::Black();
    SceneObject* sign = world.scene->AddObject("sign");
    sign->SetPosition({0, 0, 1});
    sign->AddComponent<WorldText>()->text = "Market";
    const Picture picture = DrawFrame();
    CHECK(std::ranges::any_of(picture.Pixels(), [](const Pixel& pixel) { return pixel.r == 255; }));
}

TEST_CASE("a mirrored picture stands on the same point") {
    TestScene world;
    auto* sprite = Create<Sprite>();
    sprite->area = {0, 0, 100, 50};
    sprite->pixelsPerUnit = 50;
    sprite->pivot = {0.25f, 0};
    auto* picture = world.scene->AddObject("picture")->AddComponent<SpriteRenderer>();
    picture->sprite = sprite;
    CHECK(picture->WorldBounds().Min() == Vector3(-0.5f, 0, 0));
    picture->flipX = true;
    CHECK(picture->WorldBounds().Min() == Vector3(-1.5f, 0, 0));
}
