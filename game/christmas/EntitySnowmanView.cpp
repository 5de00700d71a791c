#include "game/christmas/EntitySnowmanView.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "game/christmas/EntitySnowman.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void EntitySnowmanView::SpriteLink::Fields(FieldVisitor& fields) {
    fields("Renderer", Renderer)("Sprite", Sprite);
}

void EntitySnowmanView::ItemModifier::Fields(FieldVisitor& fields) {
    fields("ItemID", ItemID)("Links", Links);
}

void EntitySnowmanView::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Anim", Anim)("Idle", Idle)("Build", Build)("mods", mods);
}

void EntitySnowmanView::Init(EntityBase* entity, const EntityData*) {
    Owner = dynamic_cast<EntitySnowman*>(entity);
    OnEnabled();
}

void EntitySnowmanView::OnEnabled() {
    if (!Owner) return;
    OnDisabled();
    Owner->OnStateChangedEvent.Add(this, &EntitySnowmanView::StateChanged);
    Owner->OnItemAcquired.Add(this, &EntitySnowmanView::Sold);
    StateChanged(Owner, Owner->CurrentEntityState());
}

void EntitySnowmanView::OnDisabled() {
    if (!Owner) return;
    Owner->OnStateChangedEvent.Remove(this, &EntitySnowmanView::StateChanged);
    Owner->OnItemAcquired.Remove(this, &EntitySnowmanView::Sold);
}

void EntitySnowmanView::StateChanged(EntityBase*, EntityState state) {
    if (state == EntityState::UPGRADE) {
        Anim->Play(Build);
        return UpdateView();
    }
    if (std::exchange(renderersDisabled, false)) {
        for (const ItemModifier& piece : mods) {
            for (const SpriteLink& link : piece.Links) link.Renderer->SetEnabled(true);
        }
    }
    Anim->Play(Idle);
}

bool EntitySnowmanView::IsAcquired(const ItemModifier& piece) const {
    return Extensions::Contains(Owner->ItemsAcquired, piece.ItemID);
}

void EntitySnowmanView::Sold(const ItemList& items) {
    for (const ItemModifier& piece : mods) {
        if (std::ranges::none_of(items, [&](const SharedItem& item) { return item->id() == piece.ItemID; }))
            continue;
        for (const SpriteLink& link : piece.Links)
            ClickerObjectBase::PlayPuff(link.Renderer->GetObject()->Position());
    }
    UpdateView();
}

void EntitySnowmanView::UpdateView() {
    renderersDisabled = true;
    for (const ItemModifier& piece : mods) {
        for (const SpriteLink& link : piece.Links) link.Renderer->SetEnabled(false);
    }
    // Two goods may stand for the same piece.
    for (const ItemModifier& piece : mods) {
        if (!IsAcquired(piece)) continue;
        for (const SpriteLink& link : piece.Links) {
            link.Renderer->SetEnabled(true);
            link.Renderer->sprite = link.Sprite;
        }
    }
}
