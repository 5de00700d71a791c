#pragma once

#include <vector>

#include "engine/base/Vector3.h"
#include "engine/motion/PathMotion.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Takes the view along a path.
class TutorialActionCameraPath : public TutorialAction {
public:
    struct PathElement {
        Vector3 Position;
        // Only the sum counts.
        float Time = 1;
        void Fields(FieldVisitor& fields);
    };

    std::vector<PathElement> path;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    Routine Travel(PathMotion way, float duration);
};
