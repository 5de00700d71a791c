#pragma once

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Animator;
class Button;
class Image;
class Label;
class Sprite;

// A tab with an icon and a badge that counts what is new.
class TabItem : public Component {
public:
    // With the category of the tab that was tapped.
    inline static Static<Event<int>> onClick;

    Ref<Image> icon;
    Ref<Image> tabImage;
    // The badge itself is the object above it.
    Ref<Label> CountOfNew;
    Ref<Button> myButton;
    Ref<Animator> _myAnimator;
    int CatNo = 0;
    bool active = false;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    void Init(const Sprite* picture, int countOfNew, bool isActive, int category);
    void Init(const Sprite* picture, const std::string& name, bool isActive, int category);
    // -1 leaves the badge as it is.
    void Reset(bool isActive, int countOfNew = -1);
    void OnClick();

private:
    void ShowBadge(int count);
    Routine Animate(bool isActive);
};
