#pragma once

#include <vector>

#include "engine/base/Vector3.h"
#include "sdk/Scripts/Tools/StringHashed.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class DynamicTarget;

// Makes the scene's markers of a name the targets, and may wait for them.
class TutorialActionSetTargetDynamic : public TutorialAction {
public:
    StringHashed TargetName = "testTarget";
    bool WaitToAppear = true;
    // Points at the first one.
    bool ApplyArrow = false;
    Vector3 Side;
    float ArrowRotation = 0;
    // Follows the markers until the root stops.
    bool AutoUpdate = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    // Whether there are any. The one that leaves doesn't count.
    bool CheckTargets(const DynamicTarget* leaving = nullptr);
    void OnMarkerEnabled(DynamicTarget*) { CheckTargets(); }
    void ReCheckTargets(DynamicTarget* marker);
    void TrueEnd(ITutorialStageController* root);
    void StopFollowing();

    std::vector<Ref<DynamicTarget>> found;
};
