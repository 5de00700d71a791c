#pragma once

#include "engine/base/Static.h"
#include "engine/scene/SceneObject.h"

class Animator;
class Button;
class Image;
class WindowBase;

// The shop's button; in a friend's town it leads home.
class MagicButtonAnim : public Component {
public:
    Ref<Image> homeIcon;
    Ref<SceneObject> ShopImage;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    // Whether the town is the player's own.
    void SetSprite(bool isCurrent);

private:
    void Play(const char* state);
    void OnWindowClosed(WindowBase* window);

    Ref<Animator> animator;
};

class ShopButton : public Component {
public:
    static Ref<ShopButton> Instance() { return current; }
    void OnWake() override;
    Ref<::Button> Button;

private:
    inline static ::Instance<ShopButton> current;
};
