#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Static.h"
#include "engine/interface/PointerEvents.h"
#include "sdk/Scripts/Bubbles/Bubble.h"

class Button;
class ClipPlayer;
class EntityBase;
class GraphicRaycaster;
class ITutorialStageController;
class Label;
class RectangleNode;

// What someone in the town says, as part of a lesson or quest. It stays until it is tapped away, its stage
// stops or something covers it.
class BubbleDialog : public Bubble, public IPointerClick {
public:
    using Action = std::function<void()>;

    // In the order in which they appeared.
    inline static Static<std::vector<Ref<BubbleDialog>>> Opened;

    Ref<Label> Text;
    // Plays "Show" and "Hide".
    Ref<ClipPlayer> Anims;
    Ref<Button> NextButton;
    // Without a button, taps go through the bubble.
    Ref<GraphicRaycaster> Raycaster;
    // None: the camera stays where it is.
    Ref<SceneObject> CameraTarget;
    // Slides sideways to stay on the screen.
    Ref<RectangleNode> MoveableBubble;

    // Who speaks: the target, or someone of the speaker's model in the shown town.
    static EntityBase* GetTarget(EntityBase* target, const SceneObject* speaker);
    // `onNext` is called once, when the sentence ends in whatever way. None when nobody is there to say it.
    static BubbleDialog* Show(EntityBase* target, ITutorialStageController* owner, const std::string& text,
                              bool closeOnAnyClick, bool showButton, Action onNext);
    // All that the owner's stages said.
    static void Hide(ITutorialStageController* owner);

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Update() override;

    ITutorialStageController* OwnerTutorial() const { return owner; }
    void Init(ITutorialStageController* newOwner, const std::string& text, bool closeOnAnyClick,
              bool showButton, Action onNext);
    void Close();
    void OnPointerClick(PointerEvent&) override { Close(); }

private:
    void OnOwnerStop(ITutorialStageController* controller);
    void CloseOf(ITutorialStageController* controller);
    void CloseOnAnyClick(SceneObject*) { Close(); }
    void SetOwner(ITutorialStageController* controller);
    void ListenToTaps(bool isWanted);
    // The clip "Hide" has ended.
    void AnimatorFinish();
    // From -0.5 to 0.5 while the speaker is on the screen.
    float GetDesiredPos() const;
    void SetPosition(float position);

    Ref<ITutorialStageController> owner;
    Action onNext;
    bool isClosing = false;
    // Will be removed, whatever comes.
    bool isOver = false;
    float currentPos = 0;
};
