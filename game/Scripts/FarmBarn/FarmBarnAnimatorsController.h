#pragma once

#include <string>
#include <vector>

#include "game/Scripts/FarmBarn/FarmBarnAnimator.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"

class EntityFarm;
class EntityView;
class UnitPathMono;

// A herd or a bed of plants that acts out the work of its farm. Changes spread from plant to plant, beginning
// under the player's finger, and from one animal to the next.
class FarmBarnAnimatorsController : public Component {
public:
    using Rings = std::vector<std::vector<FarmBarnAnimator*>>;

    std::vector<Ref<FarmBarnAnimator>> animators;
    bool IsAnimal = false;
    // The kind of plant, which is part of the names of its states.
    std::string AnimatorName;
    // Where the animals walk.
    Ref<UnitPathMono> PathData;
    float speed = 1;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    EntityFarm* Farm() const;
    const Unit::UnitList& Members() const { return members; }
    // Those in growing distance.
    Rings Neighbors(const FarmBarnAnimator* member) const;
    void StartGrowAnim(FarmBarmAnimState state, FarmBarnAnimator* member);

private:
    void OnVisibility(EntityView* view, bool isVisible);
    void Event();
    Vector3 GetYardPosition(const FarmBarnAnimator* except) const;
    void InProcessAll(FarmBarmAnimState nextState, bool inProcess);
    void ClearAll();
    void Change(FarmBarmAnimState state);

    void OnProduceBegin(ComponentJobQueueData* queue, SharedJob job);
    void OnProduceUpdate(ComponentJobQueueData* queue, SharedJob job);
    void OnProduceFinish(ComponentJobQueueData* queue, SharedJob job);
    void OnDropUpdate(ComponentJobQueueData* queue, SharedDrop drop);

    // Plants wait for the finger, then for each other.
    Routine CheckAnimation(FarmBarmAnimState state);
    Routine StartAnimation(FarmBarmAnimState state, Ref<FarmBarnAnimator> member);
    // One animal after the other.
    Routine StartAnimation(FarmBarmAnimState state);

    Ref<EntityView> View;
    Unit::UnitList members;
};
