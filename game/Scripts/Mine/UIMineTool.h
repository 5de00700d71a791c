#pragma once

#include "game/Scripts/GUI/Cells/DragItemPrefab.h"
#include "game/Scripts/Mine/UIMineTile.h"

// A tool that the player drags onto the mine.
class UIMineTool : public DragItemPrefab {
public:
    using DragItemPrefab::Init;

    EntityMine::ToolLogic* TargetTool() const { return targetTool; }

    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Init(const EntityMineSettings::Tool& tool);

    void OnPointerDown(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

private:
    void OnItemsUpdate(int id, int change, SceneObject* source, StatisticTag tag);
    void UseTool(UIMineTile& view);

    // Where the last highlight was shown.
    inline static Static<Ref<UIMineTile>> previousTile;

    Ref<UIMine> Owner;
    Ref<EntityMine::ToolLogic> targetTool;
};
