#pragma once

#include <string>

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Lets the targets' animations go on, or halts them.
class TutorialActionBlockAnim : public TutorialAction {
public:
    bool IsEnabled = true;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override { return IsEnabled ? "AllowAnim: True" : "AllowAnim: False"; }

protected:
    void Begin() override;
};
