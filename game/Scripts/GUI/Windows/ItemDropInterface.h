#pragma once

#include "engine/base/Static.h"
#include "engine/interface/PointerEvents.h"
#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Items/Item.h"

class Image;

// Presents what the player got, one after another. Then it flies to its counter.
class ItemDropInterface : public WindowBase, public IPointerClick {
public:
    Ref<Image> itemImage;
    // Seconds on the screen.
    float time = 3;

    static Ref<ItemDropInterface> instance() { return current; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // What waits already keeps its count.
    void Show(int id, int count, bool isNew = true);
    void OnPointerClick(PointerEvent&) override { Close(); }

protected:
    bool TryOpen() override { return !queue.empty(); }
    void OnOpen() override;
    void OnClose() override;

private:
    void OnMapPressed() { Close(); }
    void Announce();

    inline static Instance<ItemDropInterface> current;
    ItemList queue;
};
