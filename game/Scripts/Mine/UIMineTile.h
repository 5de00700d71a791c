#pragma once

#include <vector>

#include "engine/interface/PointerEvents.h"
#include "engine/scene/Routine.h"
#include "game/Scripts/Mine/EntityMine.h"

class Image;
class UIMine;

// One tile of the mine in its window: the block with its edges, cracks and hidden ore, and the dark around
// what the player has uncovered.
class UIMineTile : public Component, public IPointerEnter, public IPointerExit, public IPointerClick {
public:
    enum class HighlightType { Available, Unavailble, Center };

    // Under the pointer.
    inline static Static<Ref<UIMineTile>> CurrentTile;

    // The block, then its edges: up, right, down, left.
    std::vector<Ref<Image>> Images;
    Ref<Image> Damage;
    Ref<Image> Ore;
    // Top left, top right, bottom right, bottom left.
    std::vector<Ref<Image>> ShadowParts;
    Ref<Image> Highlight;
    Color HighlightCenter = Color::White();
    Color HighlightAvailable = Color::White();
    Color HighlightUnavailable = Color::White();

    const EntityMine::SharedTile& Target() const { return target; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnDisabled() override { Leave(); }
    void Init(const EntityMine::SharedTile& tile);
    void Deinit() { target = nullptr; }
    void RefreshBlock();
    void RefreshMask();
    void RefreshShadowMask();
    void RefreshOre();
    void ShowHighlight(HighlightType type);
    void HideHightlight(bool instant);

    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent&) override { Leave(); }
    void OnPointerClick(PointerEvent& event) override;

private:
    // It isn't under the pointer any more.
    void Leave();
    Routine Glow(Color full);
    Routine FadeOut();
    Routine FadeTo(Color end);

    Ref<UIMine> Owner;
    EntityMine::SharedTile target;
    RoutineHandle highlightRoutine;
};
