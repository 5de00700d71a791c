#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Makes objects of the scene the targets, as a rule widgets.
class TutorialActionSetUITarget : public TutorialAction {
public:
    // Names from a root of the scene on, joined by "/".
    std::vector<std::string> objectPath;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
