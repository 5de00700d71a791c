#pragma once

#include <vector>

#include "engine/base/Static.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Game/IClickable.h"
#include "sdk/Scripts/Items/Item.h"

class JsonArray;
class Player;
class SpriteRenderer;

// Items that lie on the map until the player picks them up. They are saved with the player's own town.
class ItemObject : public ClickerObjectBase, public IClickable {
public:
    // All that lie there, oldest first.
    inline static Static<std::vector<Ref<ItemObject>>> Items;

    bool IsSaved = true;
    Ref<SpriteRenderer> Sprite;

    static ItemObject* Create(const SharedItem& item, const Vector3& position);
    static void Destroy(ItemObject* object);
    // Registers their section of the profile.
    static void InitSave();

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void Reset() override;
    void OnTap() override;
    const SharedItem& Item() const { return _item; }
    void SetItem(const SharedItem& item);

private:
    void ApplyItem();
    static JsonArray OnSerialize(Player* player);
    static void OnDeserialize(Player* player, const JsonArray& saved);

    SharedItem _item;
};
