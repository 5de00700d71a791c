#pragma once

#include <vector>

#include "engine/base/ClassInfo.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// A stage that plays stages of its own, which are of class T.
template <class T>
class TutorialBranch : public TutorialAction, public ITutorialStageController {
public:
    using EntityList = ITutorialStageController::EntityList;
    using ObjectList = ITutorialStageController::ObjectList;

    std::vector<Ref<T>> Stages;
    // It speaks of other targets than its owner.
    bool privateTargetStorage = false;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;

    // Adds a stage while the game runs: behind the last one, or at the position.
    T* AddStage(const ClassInfo& type, int position = -1);
    template <class Stage>
    Stage* AddStage(int position = -1) {
        return static_cast<Stage*>(AddStage(ClassInfo::Of<Stage>(), position));
    }
    T* LastStage() const;
    void RemoveStage(T* stage);
    void RemoveStage(int position);

    void ResetComplete() override;
    void RefreshLinks() override;
    std::vector<ITutorialStage*> GetStages() const override;
    bool IsWeak() const override { return Owner && Owner->IsWeak(); }
    void SetIsWeak(bool value) override {
        if (Owner) Owner->SetIsWeak(value);
    }
    ITutorialStageController* Root() override { return TutorialAction::Root(); }
    EntityList& Targets() override { return HasOwnTargets() ? targets : Owner->Targets(); }
    ObjectList& UITargets() override { return HasOwnTargets() ? uiTargets : Owner->UITargets(); }
    ConditionList& Conditions() override { return Owner->Conditions(); }
    SceneObject* GetNode() const override;
    int GetCost() const override;

protected:
    void ReleaseCamera();

private:
    bool HasOwnTargets() const { return privateTargetStorage || !Owner; }

    EntityList targets;
    ObjectList uiTargets;
};

class TutorialPrefab;
extern template class TutorialBranch<TutorialStage>;
extern template class TutorialBranch<TutorialPrefab>;
