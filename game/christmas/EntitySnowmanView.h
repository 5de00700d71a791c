#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "sdk/Scripts/Entities/Enumerations.h"
#include "sdk/Scripts/Entities/IEntityView.h"
#include "sdk/Scripts/Items/Item.h"

class Animator;
class EntitySnowman;
class Sprite;
class SpriteRenderer;

// While the snowman is being built, only the pieces are seen that Santa was given.
class EntitySnowmanView : public Component, public IEntityView {
public:
    struct SpriteLink {
        Ref<SpriteRenderer> Renderer;
        const ::Sprite* Sprite = nullptr;
        void Fields(FieldVisitor& fields);
    };
    struct ItemModifier {
        int ItemID = 0;
        std::vector<SpriteLink> Links;
        void Fields(FieldVisitor& fields);
    };

    Ref<Animator> Anim;
    std::string Idle = "stay";
    // While it is being built.
    std::string Build = "birth_1";
    std::vector<ItemModifier> mods;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Init(EntityBase* entity, const EntityData* row) override;

private:
    bool IsAcquired(const ItemModifier& piece) const;
    void StateChanged(EntityBase*, EntityState state);
    void Sold(const ItemList& items);
    void UpdateView();

    Ref<EntitySnowman> Owner;
    bool renderersDisabled = false;
};
