#pragma once

#include "engine/interface/PointerEvents.h"
#include "sdk/Scripts/GUI/GUIItem.h"
#include "sdk/Scripts/Quests/QuestInfo.h"

class ClipPlayer;
class GUIList;
class SceneObject;

// One order in the list of a board's orders.
class UIOrderItem : public GUIItem, public IPointerClick {
public:
    Ref<SceneObject> activeFold;
    // While the place waits for a new order.
    Ref<SceneObject> inactiveFold;
    // The player holds all that it asks for.
    Ref<SceneObject> checkMark;
    Ref<GUIList> rewardList;
    Ref<ClipPlayer> anim;

    void Fields(FieldVisitor& fields) override;
    void OnPointerClick(PointerEvent& event) override;

    void Set(const SharedQuest& order);
    void ShowSelected(bool isSelected);
    // Those that the player may know of.
    static void ShowRewards(GUIList& list, const QuestInfo& order);
};
