#include "game/Scripts/Mine/UIMineTile.h"

#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/interface/Image.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/Mine/EntityMineTile.h"
#include "game/Scripts/Mine/UIMine.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

namespace {

void Show(const Ref<Image>& image, const Sprite* sprite) {
    image->sprite = sprite;
    image->GetObject()->SetActive(sprite != nullptr);
}

// Of a corner whose sides and diagonal are seen, as bits 1, 4 and 2. The first means the corner's sprite
// without an edge, the others count on from the corner's own row of four.
constexpr int BasePattern[] = {7, 4, 0, 4, 6, 5, 6, 5};

int ShadowSprite(int mask, int corner) {
    auto seen = [&](int direction) { return ~mask >> (2 * corner + direction) % 8 & 1; };
    int pattern = BasePattern[seen(0) + 2 * seen(1) + 4 * seen(2)];
    return pattern > 0 ? 4 * corner + pattern : corner;
}

}  // namespace

void UIMineTile::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Images", Images)("Damage", Damage)("Ore", Ore)("ShadowParts", ShadowParts);
    fields("Highlight", Highlight)("HighlightCenter", HighlightCenter);
    fields("HighlightAvailable", HighlightAvailable)("HighlightUnavailable", HighlightUnavailable);
}

void UIMineTile::OnWake() {
    Owner = GetObject()->GetComponentInParent<UIMine>();
}

void UIMineTile::Init(const EntityMine::SharedTile& tile) {
    target = tile;
    HideHightlight(true);
    RefreshShadowMask();
    RefreshBlock();
}

// ---- The tile ----

void UIMineTile::RefreshBlock() {
    RefreshOre();
    const Sprite* cracks = nullptr;
    if (target->Transparent()) {
        for (const Ref<Image>& image : Images) Show(image, nullptr);
    } else {
        RefreshMask();
        int damage = target->Block->HP - target->HP;
        if (damage > 0) cracks = Extensions::GetClamped(target->Owner->Settings()->DamageFrames, damage - 1);
    }
    Show(Damage, cracks);
}

void UIMineTile::RefreshMask() {
    for (int i = 0; i < int(Images.size()); ++i) {
        bool isSeen = i == 0 || !(target->Mask() >> (i - 1) & 1);
        Show(Images[std::size_t(i)], isSeen ? Extensions::Get(target->Block->Images, i) : nullptr);
    }
}

void UIMineTile::RefreshOre() {
    bool isSeen = target->Ore && !target->Transparent() && target->IsVisible;
    Show(Ore, isSeen ? target->Ore->Image : nullptr);
}

void UIMineTile::RefreshShadowMask() {
    for (int i = 0; i < int(ShadowParts.size()); ++i) {
        int sprite = ShadowSprite(target->ShadowMask(), i);
        Show(ShadowParts[std::size_t(i)],
             target->IsVisible ? nullptr : Owner->ShadowParts.at(std::size_t(sprite)));
    }
}

// ---- What a tool would strike ----

void UIMineTile::ShowHighlight(HighlightType type) {
    const Color colors[] = {HighlightAvailable, HighlightUnavailable, HighlightCenter};
    Extensions::StartCoroutine(this, Glow(colors[int(type)]), highlightRoutine);
}

void UIMineTile::HideHightlight(bool instant) {
    if (!instant) return Extensions::StartCoroutine(this, FadeOut(), highlightRoutine);
    highlightRoutine.Stop();
    Highlight->color.a = 0;
    Highlight->GetObject()->SetActive(false);
}

Routine UIMineTile::FadeTo(Color end) {
    Color start = Highlight->color;
    for (float time = 0; time < 1;) {
        time = std::min(1.0f, time + 8 * Time::Delta());
        Highlight->color = Color::Lerp(start, end, time);
        co_await NextFrame();
    }
}

Routine UIMineTile::Glow(Color full) {
    Color clear = full, dim = full;
    clear.a = 0;
    dim.a /= 2;
    if (!Highlight->GetObject()->IsActive()) Highlight->color = clear;
    Highlight->GetObject()->SetActive(true);
    co_await FadeTo(full);
    for (float time = 0;;) {
        time += 2 * Time::Delta();
        Highlight->color = Color::Lerp(full, dim, std::abs(std::sin(time)));
        co_await NextFrame();
    }
}

Routine UIMineTile::FadeOut() {
    Color clear = Highlight->color;
    clear.a = 0;
    co_await FadeTo(clear);
    Highlight->GetObject()->SetActive(false);
}

// ---- Pointer ----

void UIMineTile::OnPointerEnter(PointerEvent&) {
    CurrentTile = this;
}

void UIMineTile::Leave() {
    if (CurrentTile == this) CurrentTile = nullptr;
}

void UIMineTile::OnPointerClick(PointerEvent&) {
    if (!Owner->IsInteractable()) return;
    if (EntityMine::SharedOre ore = Owner->OreFind(target->X, target->Y)) target->Owner->GatherOre(ore);
}
