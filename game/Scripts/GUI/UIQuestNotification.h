#pragma once

#include "engine/base/Static.h"
#include "engine/interface/PointerEvents.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Image;
class MobPicture;
class QuestData;
class SceneObject;

// Somebody has a quest for the player: who taps it begins the quest. It waits until nothing else is on the
// screen.
class UIQuestNotification : public Component, public IPointerClick {
public:
    // What is shown and hidden.
    Ref<SceneObject> Panel;
    Ref<SceneObject> ShineEffect;
    Ref<MobPicture> mob;
    // For quests that nobody gives.
    Ref<Image> icon;

    static UIQuestNotification* Instance() { return instance; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnPointerClick(PointerEvent& event) override;

    // The quest that is announced, also while it is hidden.
    const QuestData* Quest() const { return quest; }
    bool CanShow() const;

private:
    void OnQuestPending(const QuestData* pending);
    Routine WaitPend(const QuestData* pending);
    void PendQuest(const QuestData* pending);
    void HideAll();
    // Shows or hides what is announced.
    void Refresh();
    void PlayAppearance();

    inline static ::Instance<UIQuestNotification> instance;
    const QuestData* quest = nullptr;
};
