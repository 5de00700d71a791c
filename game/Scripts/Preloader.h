#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Localization/StringLocale.h"

class CanvasGroup;
class DataAsset;
class Label;
class MainSlider;
class Player;
class SceneLoading;
class SceneObject;

// The start-up screen. It brings in the town, stays over it until the profile is read, and fades away for good.
class Preloader : public Component {
public:
    // The town's scene.
    std::string RoomName;
    Ref<Label> LoadingText;
    Ref<MainSlider> Progressbar;
    Ref<SceneObject> LoadingIcon;
    Ref<SceneObject> Background;
    Ref<CanvasGroup> AlphaCanvas;
    // Seconds between two texts.
    float deltaTime = 8;
    std::vector<StringLocale> LoadingMessages;
    // When all have been shown.
    StringLocale DefaultLoadMessage;

    void Fields(FieldVisitor& fields) override;
    void Awake() override;
    void Start() override;
    void OnDestroy() override;

    void PlayerOnOnBeforeLoad(Player* player, bool firstLoad);
    void PlayerOnOnAfterLoaded(Player* player, bool firstLoad);

private:
    Routine UpdateAnim();
    Routine CheckErrors();
    void Run();
    void ShowNextText(std::vector<StringLocale>& remaining);
    void ShowProgress();

    std::shared_ptr<SceneLoading> loader;
    float time = 0;
    RoutineHandle LoadRoutine;
    RoutineHandle SubLoadRoutine;
    bool finalizeLoad = false;
    bool isFirstLoad = true;
};
