#pragma once

#include <functional>

#include "game/Scripts/GUI/Cells/ClickableItemPrefab.h"
#include "sdk/Scripts/Entities/Enumerations.h"

// An item that the player drags out of a window onto the town.
class DragItemPrefab : public ClickableItemPrefab, public IBeginDrag, public IDrag, public IEndDrag {
public:
    using ClickableItemPrefab::Init;

    // A drag that ends nearer to its start was none.
    static constexpr float cancelDistance = 64;

    Ref<Image> bg;
    // Holds the icon while it is dragged. The window itself when none is authored.
    Ref<SceneObject> dragParent;
    // Of a recipe that is still locked.
    Ref<Label> needLevelText;
    bool Active = true;
    bool Draggable = true;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;

    void Init(int id, int count, int need, bool showCount) override;
    // A recipe or a basket. For one that isn't active the id is the level that it needs.
    void Init(const Sprite* basket, EntityCategory category, bool showCount, bool active, int itemId,
              bool showHint);
    // The count follows what the player has while it is dragged.
    void Init(const Sprite* basket, EntityCategory category, int itemCount, int itemId, bool showCount);
    void Init(const Sprite* basket, EntityCategory category, int need, int count, int itemId, bool showCount);

    bool IsDragged() const { return isDrug; }
    void SetActive(bool isActive);
    void ActiveBG(bool isVisible);
    virtual void Discolor(bool isColored);
    // Back at its place in the cell.
    virtual void SetStartPosition();
    // Without telling anybody, for a window that closes.
    virtual void CancelDrag();

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

protected:
    void SetUp(const Sprite* picture, EntityCategory entityCategory, int itemId, bool isCounted);
    bool CanDrag() const { return Active && Draggable; }

    EntityCategory category = EntityCategory::None;
    bool showCount = false;
    bool isDrug = false;
    std::function<void()> ActionOnDrag;

private:
    void MoveTo(Vector2 screenPoint);
    void ShowCount(bool isVisible);

    Ref<SceneObject> iconParent;
};
