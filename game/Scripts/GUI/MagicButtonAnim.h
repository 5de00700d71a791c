#pragma once

#include "engine/scene/Component.h"

class Animator;
class Image;
class WindowBase;

// The shop's button, which leads home from a friend's town.
class MagicButtonAnim : public Component {
public:
    Ref<Image> homeIcon;
    Ref<Image> ShopImage;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void SetSprite(bool isCurrent);

private:
    void Play(const char* state);
    void OnWindowClosed(WindowBase* window);

    Ref<Animator> animator;
};
