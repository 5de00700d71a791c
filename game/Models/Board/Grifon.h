#pragma once

#include "game/Models/Board/BoardVehicle.h"
#include "game/Scripts/Town/Vehicles/GroundShadows.h"
#include "sdk/Scripts/Quests/QuestInfo.h"

class Animator;
class EntityBoard;
class LoadedItem;
class SortingGroup;

// The griffin of a board. It takes the goods away, and brings the rewards in its bag.
class Grifon : public BoardVehicle {
public:
    Ref<Animator> animator;
    std::vector<Ref<Animator>> wingAnimators;
    // Rewards fly from here.
    Ref<SceneObject> bag;
    GroundShadows shadows;
    // Shown while it has something for the player.
    Ref<SceneObject> readyEffect;
    // Shows one of the goods that it carries.
    Ref<LoadedItem> loadedItemPrefab;
    Ref<SortingGroup> mainGroup;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;

protected:
    Routine StartPathPrepareRoutine(Nodes nodes) override;
    void OnMove(SceneObject* object, const Vector3& from, const Vector3& to, const Quaternion& hint) override;
    void PathBegin() override;
    void PathDone() override;
    void OnCollected(bool isCollected, const PlayerItems::EffectStack& rewards) override;

private:
    void SetStayAnim();
    void PlayWings(const char* state);
    Routine StayWings();
    void OnQuestComplete(EntityBoard* board, SharedQuest order);
    Routine Load(std::vector<SharedTask> goods);
    Routine GiveRewards(PlayerItems::EffectStack rewards);

    std::vector<Ref<LoadedItem>> loadedItems;
};
