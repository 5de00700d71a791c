#pragma once

#include <functional>

#include "sdk/Scripts/GUI/GUIItem.h"
#include "sdk/Scripts/Game/IClickable.h"
#include "sdk/Scripts/Items/Item.h"

class ClipPlayer;
class Player;
class SpriteRenderer;
class WorldText;

// What a crate or carriage waits for, and how much of it the player has.
class BoatBubble : public GUIItem, public IClickable {
public:
    Ref<WorldText> CountText;
    Ref<SpriteRenderer> ItemImage;
    // Has the clips ClickIcoAnim and ClickIcoStop.
    Ref<ClipPlayer> MyAnimation;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    void Init(const SharedItem& item, std::function<void()> tapped);
    // Shows the player's count of now.
    void Init();
    void SetActive(bool value);
    void OnTap() override;

private:
    void OnItems(Player* player, int itemId, int change, StatisticTag tag);

    SharedItem myItem;
    std::function<void()> onTap;
};
