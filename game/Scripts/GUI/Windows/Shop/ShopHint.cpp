#include "game/Scripts/GUI/Windows/Shop/ShopHint.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/motion/Animator.h"
#include "game/Scripts/GUI/Cells/HintItemPrefab.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemCraftData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueSettings.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

namespace {

// The type whose recipes are shown; a yard's animals make its goods.
const EntityData* ProducerOf(const EntityData* entity) {
    switch (entity->Category()) {
        case EntityCategory::Factory:
        case EntityCategory::Farm:
            return entity;
        case EntityCategory::Yard:
            return FilterValues::GetValue<const EntityData*>(entity, "animal");
        default:
            return nullptr;
    }
}

}  // namespace

void ShopHint::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("descriptionItems", descriptionItems)("hintIcon", hintIcon)("hintName", hintName);
    fields("hintText", hintText)("animator", animator);
}

void ShopHint::Init(const EntityData* entity) {
    descriptionItems->Clear();
    hintName->text = Extensions::CapitalLocalize(entity->name);
    hintIcon->sprite = entity->icon;
    const EntityData* producer = ProducerOf(entity);
    const auto* queue = producer ? producer->GetSettings<ComponentJobQueueSettings>() : nullptr;
    hintText->GetObject()->SetActive(queue);
    if (queue) {
        hintText->text = Extensions::Localize("produce");
        int shown = 0;
        for (const auto& recipe : queue->RecipeList) {
            descriptionItems->Cell<HintItemPrefab>(shown++)->Init(recipe->Product->Data()->icon);
        }
    }
    GetObject()->SetActive(true);
}

void ShopHint::Hide() {
    if (!animator || !GetObject()->IsActiveInScene()) return GetObject()->SetActive(false);
    StopRoutines(this);
    animator->CrossFade("Hide", 0);
    Extensions::CallTimeout(
        this, [this] { GetObject()->SetActive(false); }, 0.5f);
}
