/*
 * Puts items on the map, hands them to the player on a tap and carries them through the profile.
 * Create and Destroy keep the static Items list in step with the scene, and OnSerialize walks that
 * list to write each item with its place. OnDeserialize empties the list first and then rebuilds
 * it through Create. InitSave has to run for the profile to call either of them.
 */
#include "sdk/Scripts/ClickerManager/ItemObject.h"

#include <utility>

#include "engine/base/Fields.h"
#include "engine/scene/Pool.h"
#include "engine/scene/Scene.h"
#include "engine/view/Material.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/world/BoxCollider.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Drawing/Materials.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Items/UnknownRecords.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"

namespace {

// Looked up once, with the first item.
struct Origin {
    // Set even when no pool or template turns up, so a failed search isn't repeated for each item.
    bool CheckedPrefab = false;
    Ref<::Pool> Pool;
    Ref<SceneObject> ClickerPrefab;
};
Static<Origin> origin;

// The key of the saved items in the profile. Under another key, items in existing profiles would
// no longer be found.
constexpr const char* section = "iobj";
Static<UnknownRecords> unknown;

SceneObject* ClickerPrefab() {
    if (!origin.CheckedPrefab) {
        origin.CheckedPrefab = true;
        origin.Pool = Pools::Find("clickers");
        if (origin.Pool) origin.ClickerPrefab = origin.Pool->Template("ItemObject");
    }
    return origin.ClickerPrefab;
}

}  // namespace

// Takes the object from the pool if there is a template. Otherwise it builds a bare one, which
// needs the call to Reset to get its collider size and its sprite renderer before SetItem can show
// a picture.
ItemObject* ItemObject::Create(const SharedItem& item, const Vector3& position) {
    ItemObject* object;
    if (SceneObject* original = ClickerPrefab()) {
        object = origin.Pool->Spawn(original)->GetComponent<ItemObject>();
    } else {
        object = Scenes::Active()->AddObject(item->name())->AddComponent<ItemObject>();
        object->Reset();
    }
    Items.emplace_back(object);
    // It may have lain there before as one that isn't.
    object->IsSaved = true;
    object->SetItem(item);
    object->GetObject()->SetPosition(position);
    return object;
}

void ItemObject::Destroy(ItemObject* object) {
    object->Despawn();
    std::erase(Items, object);
}

void ItemObject::Fields(FieldVisitor& fields) {
    ClickerObjectBase::Fields(fields);
    fields("IsSaved", IsSaved)("Sprite", Sprite);
}

void ItemObject::OnEnabled() {
    OnInit();
}

// A renderer that is already among the children keeps its material; only one added here gets the
// sprite material.
void ItemObject::Reset() {
    ClickerObjectBase::Reset();
    cldr->size = {1, 1, 0};
    Sprite = GetObject()->GetComponentInChildren<SpriteRenderer>(true);
    if (Sprite) return;
    Sprite = GetObject()->AddComponent<SpriteRenderer>();
    Sprite->material = Materials::Get(MaterialType::Sprite);
}

void ItemObject::SetItem(const SharedItem& item) {
    _item = item;
    ApplyItem();
}

// With no item, or one without a row, the picture is cleared.
void ItemObject::ApplyItem() {
    const ItemData* row = _item ? _item->Data() : nullptr;
    if (Sprite) Sprite->sprite = row ? row->icon : nullptr;
}

// The check comes first and rejects the whole item, so a refused tap leaves it on the map. AddItem
// can then skip the check.
void ItemObject::OnTap() {
    PlayerItems& items = *Player::Current()->Items;
    if (!_item || !items.CanAddItems({_item}, ProcessMethod::Reject, true)) return;
    // Before whoever hears of it can save, or take it again. The picture stays for the bounce.
    SharedItem taken = std::exchange(_item, nullptr);
    std::erase(Items, this);
    items.AddItem(taken, GetObject(), StatisticTag::DESTROY, ProcessMethod::NoCheck);
    OnCollected();
}

// ---- Saving ----

void ItemObject::InitSave() {
    PlayerData::SerializationSubscribe<JsonArray>(section, &OnSerialize, &OnDeserialize);
}

// Null is returned only if no object is listed and the array is empty. Objects that are all
// unsaved give an empty array instead.
JsonArray ItemObject::OnSerialize(Player*) {
    JsonArray saved;
    for (const Ref<ItemObject>& object : Items) {
        if (!object || !object->_item || !object->IsSaved) continue;
        JsonObject place = Extensions::SerializeXZ(object->GetObject()->Position());
        saved.Add(JsonObject{{"i", object->_item->Serialize()}, {"p", place}});
    }
    unknown.WriteTo({{section, saved}});
    return Items.empty() && saved.Count() == 0 ? nullptr : saved;
}

void ItemObject::OnDeserialize(Player* player, const JsonArray& saved) {
    // Each turn shortens the list by at least one, through Destroy or by dropping a reference
    // whose object is gone. This happens for any player, so the former items also vanish when the
    // profile isn't the current player's.
    while (!Items.empty()) {
        if (Items.back()) {
            Destroy(Items.back());
        } else {
            Items.pop_back();
        }
    }
    unknown.Clear();
    if (!player->IsCurrent()) return;
    for (const LooseValue& entry : saved) {
        JsonObject record = entry.AsObject();
        auto item = std::make_shared<::Item>(JSONHelper::Get<JsonObject>(record, "i"));
        // Nobody could see one whose kind is gone.
        if (item->LacksRow()) unknown.Keep(section, entry);
        if (!item->Data()) continue;
        Create(item, Extensions::DeserializeAsVector3(JSONHelper::Get<JsonObject>(record, "p")));
    }
}
