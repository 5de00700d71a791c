#pragma once

#include <string>

#include "engine/scene/Component.h"

class Button;
class Image;
class Label;

// A step on the way to more friends. Its button is there until it is done; then its name stands alone.
class UISuperFriendlyButton : public Component {
public:
    Ref<Label> buttonText;
    Ref<Label> description;
    Ref<Label> reward;
    Ref<Image> doneFlag;
    Ref<Button> button;
    // 1 for the first step.
    int FBType = 1;

    void Fields(FieldVisitor& fields) override;
    void Init(const std::string& name, int gemReward, bool isDone);
};
