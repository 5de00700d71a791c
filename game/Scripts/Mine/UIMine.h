#pragma once

#include <functional>
#include <vector>

#include "engine/device/Audio.h"
#include "engine/scene/Routine.h"
#include "game/Scripts/Mine/UIMineTile.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class GUIList;
class Label;
class ParticleEffect;
class ResourceIndicator;
class Sprite;
class UIMineItem;

// The window in which the player digs. The mine is always ahead of it: the window shows what has happened one
// after another, and takes no tools or taps meanwhile.
class UIMine : public WindowBase {
public:
    // Both are below the scroller, and count from their top left corners.
    Ref<SceneObject> Layout;
    Ref<SceneObject> OresLayout;
    Ref<SceneObject> Scroller;
    Ref<UIMineTile> TilePrefab;
    Ref<Label> DepthCounter;
    Ref<ParticleEffect> DustParticles;
    Ref<GUIList> Tools;
    Ref<ResourceIndicator> Box;
    // Four for each corner that is seen past its sides, as UIMineTile counts them.
    std::vector<const Sprite*> ShadowParts;
    Ref<Button> closeButton;

    EntityMine* Target() const { return target; }
    bool IsInteractable() const { return !animationRoutine.IsRunning(); }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    using WindowBase::Open;
    bool Open(EntityBase* entity) override;
    std::function<void()> WayBack() override;

    // None outside of what is shown.
    UIMineTile* GetTile(int x, int row) const;
    // Of a tile's middle, by the tile's own row.
    Vector3 GetGridPosition(int x, int y) const;
    // A loose ore of the mine.
    EntityMine::SharedOre OreFind(int x, int y) const;
    void SetHighlight(const EntityMine::TileList& tiles, UIMineTile::HighlightType type);
    void HideHighlight();
    // Puts particles over a place in the grid, as large as its tiles.
    void PlaceEffect(SceneObject* effect, const Vector3& place) const;

protected:
    bool TryOpen() override { return target; }
    void OnOpen() override;
    void OnClose() override;

private:
    using TileList = EntityMine::TileList;
    using SharedTile = EntityMine::SharedTile;
    using SharedOre = EntityMine::SharedOre;
    using Action = std::function<void()>;

    // A routine to wait for, or an action.
    struct AnimationQueueElement {
        int Priority;
        std::function<Routine()> Function;
        Action Act;
        // Tells it from others of the same kind.
        const void* Reference = nullptr;
    };

    // Lower priorities come first. One with a reference that waits already is left out.
    void AddAnimation(AnimationQueueElement element);
    void AddAction(Action action) { AddAnimation({100, {}, std::move(action)}); }
    Routine PlayAnimations();

    // ---- Views ----
    void InitTools();
    void ResetTiles();
    void AddTile(const SharedTile& tile, int x, int row);
    UIMineTile* TilePop();
    void TilePush(UIMineTile* view);
    void SortTiles();
    void RefreshTiles(const TileList& tiles);
    void RefreshShadows(const TileList& tiles);
    void OreCreate(const SharedOre& ore, int y);
    UIMineItem* OreView(const SharedOre& ore) const;
    // The line that leaves.
    std::vector<Ref<UIMineTile>> NextLine(const TileList& floorLine);

    // ---- What happens in the mine ----
    void OnLineAdded(const TileList& line, int depth);
    void OnTilesModified(const TileList& tiles);
    void OnTileVisibilityChanged(const TileList& tiles);
    void OnOreMined(SharedTile tile, SharedOre ore);
    void OnOreMoved(SharedOre ore, int yFrom);
    void OnOreGathered(SharedOre ore);
    void OnToolUsed(EntityMine::ToolLogic* logic, SharedTile tile, const TileList& tiles);
    Routine Gather(SharedOre ore);
    Routine Fall(SharedOre ore, int yFrom);
    Routine Descend(TileList floorLine, int depth, int offset);
    void StartDescending();
    void StopDescending();

    Ref<EntityMine> target;
    float tileWidth = 0;
    float tileHeight = 0;
    float offsetX = 0;
    // The mine's row in the first one shown.
    int local2global = 0;
    int GridWidth = 0;
    int GridHeight = 0;
    // In the order in which they are drawn.
    std::vector<Ref<UIMineTile>> activeTiles;
    // By row and column.
    std::vector<std::vector<Ref<UIMineTile>>> Tiles;
    std::vector<Ref<UIMineItem>> Ores;
    std::vector<Ref<UIMineTile>> TilePool;
    std::vector<Ref<UIMineTile>> currentHighlight;
    Vector3 scrollerDefaultPosition;
    std::vector<AnimationQueueElement> animationQueue;
    RoutineHandle animationRoutine;
    Audio::Playing descendSound = 0;
};
