#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Localization/StringLocale.h"

class WidgetGroup;
class Label;
class Player;
class SceneLoading;
class SceneObject;
class Sprite;
class UIOrderRewardProgress;

// The start-up screen. It stays while the town's scene replaces its own, until the player has been loaded for
// the first time in this run.
class Preloader : public Component {
public:
    std::string RoomName;
    Ref<Label> LoadingText;
    Ref<UIOrderRewardProgress> Progressbar;
    // Pulses; may be missing.
    Ref<SceneObject> LoadingIcon;
    Ref<SceneObject> Background;
    Ref<WidgetGroup> AlphaCanvas;
    // Seconds for each text.
    float deltaTime = 8;
    std::vector<StringLocale> LoadingMessages;
    // When all of them have been shown.
    StringLocale DefaultLoadMessage;
    // Pictures that nobody needs after this screen.
    std::vector<const Sprite*> AssetsToUnLoad;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;
    void OnDestroy() override;

    void PlayerOnOnBeforeLoad(Player* player, bool firstLoad);
    void PlayerOnOnAfterLoaded(Player* player, bool firstLoad);
    Routine UpdateAnim();
    Routine CheckErrors();

private:
    void StartRoutines();

    std::shared_ptr<SceneLoading> loader;
    float time = 0;
    RoutineHandle LoadRoutine;
    RoutineHandle SubLoadRoutine;
    bool finalizeLoad = false;
    bool isFirstLoad = true;
};
