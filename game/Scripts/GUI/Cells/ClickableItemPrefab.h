#pragma once

#include "engine/interface/PointerEvents.h"
#include "game/Scripts/GUI/ItemPrefab.h"

class TweenScale;

// An item that tells more about itself when it is pressed.
class ClickableItemPrefab : public ItemPrefab, public IPointerDown {
public:
    using ItemPrefab::Init;

    // Made on the icon when none is authored.
    Ref<TweenScale> iconScaleTweener;
    int myId = -1;
    bool showHint = false;
    // Otherwise the number is a building type's.
    bool isItem = true;

    int ItemId() const { return myId; }
    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnPointerDown(PointerEvent& event) override;

    // How many there are of how many are needed.
    virtual void Init(int id, int count, int need, bool showCount);
    void Init(const SharedItem& component) override;
    void Init(int id, const std::string& count) override;
    void Init(const ItemData* item, const Color& color, const std::string& text);
    void MinIcon();
    virtual void ShowHint();
    virtual void HideHint();
};
