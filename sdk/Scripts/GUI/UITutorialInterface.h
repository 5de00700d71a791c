#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/base/Vector2.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class Label;
class MobPicture;
class Player;
class RectangleNode;

// What a lesson or quest says: one sentence at the edge of the screen, from a speaker in the window or with a
// tail that follows who speaks in the town.
class UITutorialInterface : public WindowBase {
public:
    using Action = std::function<void()>;
    enum class TutorialPosition { TopLeft, TopRight, BottomLeft, BottomRight, OverHead, Top, Bottom };

    inline static Static<Event<UITutorialInterface*>> onTutorialOpen;
    inline static Static<Event<UITutorialInterface*>> onTutorialClose;

    // The action is called once, when the sentence ends in whatever way; with one there is a button. The
    // speaker is an entity or a model. Without an action a forced button lets any tap on the map close the
    // window.
    static void Show(const std::string& text, Action onNext, TutorialPosition position, bool forceButton,
                     Object* mob, bool closeOnAnyClick);
    // Weakly, a sentence that was shown in this frame stays.
    static void Hide(bool weak);
    static bool IsOpen();
    static Ref<Button> NextButton();
    // What is said over somebody's head.
    static Ref<SceneObject> DialogBubblePrefab();

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    void NextStep();
    TutorialPosition Position() const { return position; }
    void SetPosition(TutorialPosition value);
    // None lets the tail rest at the speaker in the window.
    void AttachTail(SceneObject* target);
    // Without a model nobody is shown.
    void ShowMob(const SceneObject* model);
    void CloseCancel() { CloseRoutine.Stop(); }

protected:
    bool TryClose() override;
    void OnOpen() override;
    void OnClose() override;

private:
    void Say(const std::string& newText, TutorialPosition newPosition, Object* mob);
    void ShowSpeaker(Object* mob);
    Routine CloseLater();
    Routine FollowTarget(Ref<SceneObject> target);
    void MoveTail(const SceneObject* target, float time);
    // Whether the sentence goes with the next tap on the map, or the next window.
    void SetPassing(bool isPassing);
    void OnMapClick(SceneObject*) { Close(); }
    void OnBeforeLoad(Player*, bool);
    // Calls it, and forgets it first.
    void EndSentence();

    inline static ::Instance<UITutorialInterface> instance;

    Ref<Button> nextButton;
    Ref<Label> text;
    // Where the tail rests.
    Ref<RectangleNode> place;
    Ref<SceneObject> dialogBubblePrefab;
    Ref<RectangleNode> tail;
    Ref<SceneObject> mobPanel;
    Ref<MobPicture> mobParent;
    // Mirrored at the right edge of the screen.
    Ref<RectangleNode> mainPanel;

    Action OnNext;
    TutorialPosition position = TutorialPosition::TopLeft;
    bool isPlaced = false;
    // The frame of the last sentence.
    std::int64_t justShown = -1;
    RoutineHandle CloseRoutine;
    RoutineHandle tailRoutine;
    Vector2 startTailSize;
};
template <>
inline constexpr auto enumMembers<UITutorialInterface::TutorialPosition> =
    Members<UITutorialInterface::TutorialPosition>({{"TopLeft", 0},
                                                    {"TopRight", 1},
                                                    {"BottomLeft", 2},
                                                    {"BottomRight", 3},
                                                    {"OverHead", 4},
                                                    {"Top", 5},
                                                    {"Bottom", 6}});
