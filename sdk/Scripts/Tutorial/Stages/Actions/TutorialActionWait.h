#pragma once

#include <string>

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Waits.
class TutorialActionWait : public TutorialAction {
public:
    float Seconds = 1;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override;

protected:
    void Begin() override;
    void End() override;
};
