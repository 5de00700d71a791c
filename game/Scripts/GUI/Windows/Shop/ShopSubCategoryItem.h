#pragma once

#include <functional>

#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

class Button;
class FieldVisitor;
class Image;
class SceneObject;
class Sprite;

// Leads from one list of a shop category to the next.
class ShopSubCategoryItem : public Component {
public:
    using Action = std::function<void()>;

    Ref<Button> next;
    Ref<Button> prev;
    Ref<Image> image;
    Ref<SceneObject> mask;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    Button* Next() const { return next; }
    Button* Prev() const { return prev; }
    void Init(const Sprite* icon, Action nextClick, Action prevClick);
    void ElementsActive(bool isActive);

private:
    static void Run(Action action);

    Action onClickNext;
    Action onClickPrev;
};
