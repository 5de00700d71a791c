#include "game/Scripts/GUI/UIEventManager.h"

#include <doctest/doctest.h>

#include <string>

#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/User/Player.h"

TEST_CASE("the main interface is hidden as long as somebody hides it") {
    UIEventManager::InitStatics();
    std::string story;
    Subscription told =
        UIEventManager::OnUIVisibilityChanged.Subscribe([&](bool visible) { story += visible ? "+" : "-"; });
    auto* window = Create<SceneObject>("window");
    UIEventManager::SetUIHidden(false, window);
    UIEventManager::SetUIHidden(true, window);
    UIEventManager::SetUIHidden(true, window);
    UIEventManager::SetUIHidden(true);
    UIEventManager::SetUIHidden(false, window);
    CHECK(story == "-");
    UIEventManager::SetUIHidden(false);
    CHECK(story == "-+");
    UIEventManager::SetUIHidden(true, window);
    DestroyNow(window);
    Player::OnLoaded(nullptr, false);
    CHECK(story == "-+-+");
    CHECK(!UIEventManager::IsUIHidden());
}
