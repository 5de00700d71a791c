#pragma once

#include "engine/scene/Scene.h"

// A world with one empty scene, for one test.
class TestScene {
public:
    TestScene() {
        Scenes::Clear();
        scene = Scenes::Make("test");
    }
    ~TestScene() { Scenes::Clear(); }
    TestScene(const TestScene&) = delete;
    TestScene& operator=(const TestScene&) = delete;

    Scene* scene;
};
