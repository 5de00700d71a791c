#include "game/Scripts/Mine/UIMine.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/interface/Layout.h"
#include "engine/interface/RectangleNode.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/DropContainer.h"
#include "game/Scripts/GUI/ResourceIndicator.h"
#include "game/Scripts/Mine/EntityMineOreItem.h"
#include "game/Scripts/Mine/EntityMineTile.h"
#include "game/Scripts/Mine/ToolLogic.h"
#include "game/Scripts/Mine/UIMineItem.h"
#include "game/Scripts/Mine/UIMineTool.h"
#include "game/Scripts/Mine/UIMineToolAnimation.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void UIMine::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("Layout", Layout)("OresLayout", OresLayout)("Scroller", Scroller)("TilePrefab", TilePrefab);
    fields("DepthCounter", DepthCounter)("DustParticles", DustParticles)("Tools", Tools)("Box", Box);
    fields("ShadowParts", ShadowParts)("closeButton", closeButton);
}

// ---- Opening and closing ----

void UIMine::OnWake() {
    WindowBase::OnWake();
    Vector2 size = TilePrefab->GetComponent<RectangleNode>()->Size();
    tileWidth = size.x;
    tileHeight = size.y;
    TilePrefab->GetObject()->SetActive(false);
    scrollerDefaultPosition = Scroller->LocalPosition();
    closeButton->onClick.Add(this, [this] { Close(); });
}

bool UIMine::Open(EntityBase* entity) {
    // The mine that it shows stays.
    if (IsOpened()) return false;
    if (entity) target = dynamic_cast<EntityMine*>(entity);
    if (WindowBase::Open()) return true;
    target = nullptr;
    return false;
}

std::function<void()> UIMine::WayBack() {
    return WayBackTo(target);
}

void UIMine::OnOpen() {
    WindowBase::OnOpen();
    target->OnLineAdded.Add(this, &UIMine::OnLineAdded);
    target->OnTilesModified.Add(this, &UIMine::OnTilesModified);
    target->OnTileVisibilityChanged.Add(this, &UIMine::OnTileVisibilityChanged);
    target->OnOreMined.Add(this, &UIMine::OnOreMined);
    target->OnOreMoved.Add(this, &UIMine::OnOreMoved);
    target->OnOreGathered.Add(this, &UIMine::OnOreGathered);
    target->OnToolUsed.Add(this, &UIMine::OnToolUsed);
    GridWidth = target->Settings()->GridWidth;
    GridHeight = target->Settings()->FloorLevel;
    offsetX = (RectangleNode::Of(Layout)->Size().x - tileWidth * float(GridWidth - 1)) / 2;
    InitTools();
    ResetTiles();
}

void UIMine::OnClose() {
    if (target) {
        target->OnLineAdded.RemoveAll(this);
        target->OnTilesModified.RemoveAll(this);
        target->OnTileVisibilityChanged.RemoveAll(this);
        target->OnOreMined.RemoveAll(this);
        target->OnOreMoved.RemoveAll(this);
        target->OnOreGathered.RemoveAll(this);
        target->OnToolUsed.RemoveAll(this);
    }
    animationRoutine.Stop();
    animationQueue.clear();
    StopDescending();
    WindowBase::OnClose();
}

void UIMine::InitTools() {
    std::vector<const EntityMineSettings::Tool*> tools;
    for (const EntityMineSettings::Tool& tool : target->Settings()->Tools) {
        if (tool.ItemData()) tools.push_back(&tool);
    }
    Tools->RefreshList(int(tools.size()));
    for (int i = 0; i < int(tools.size()); ++i) {
        Tools->Cell<UIMineTool>(i)->Init(*tools[std::size_t(i)]);
    }
}

// ---- Views ----

void UIMine::ResetTiles() {
    local2global = target->Local2Global(0);
    Scroller->SetLocalPosition(scrollerDefaultPosition);
    while (!activeTiles.empty()) TilePush(activeTiles.back());
    for (const Ref<UIMineItem>& view : Ores) {
        if (view) Destroy(view->GetObject());
    }
    Ores.clear();
    Tiles.assign(std::size_t(GridHeight), std::vector<Ref<UIMineTile>>(std::size_t(GridWidth)));
    for (int row = 0; row < GridHeight; ++row) {
        for (int x = 0; x < GridWidth; ++x) AddTile(target->Get(x, row), x, row);
    }
    for (const SharedOre& ore : target->Ores) OreCreate(ore, ore->Y);
    SortTiles();
    DepthCounter->text = std::to_string(target->Depth());
}

void UIMine::AddTile(const SharedTile& tile, int x, int row) {
    UIMineTile* view = TilePop();
    Tiles[std::size_t(row)][std::size_t(x)] = view;
    view->Init(tile);
    view->GetObject()->SetLocalPosition(GetGridPosition(x, row + local2global));
}

UIMineTile* UIMine::TilePop() {
    if (TilePool.empty())
        TilePool.emplace_back(TilePrefab->GetObject()->Copy(Layout)->GetComponent<UIMineTile>());
    UIMineTile* view = TilePool.back();
    TilePool.pop_back();
    view->GetObject()->SetActive(true);
    activeTiles.emplace_back(view);
    return view;
}

void UIMine::TilePush(UIMineTile* view) {
    view->Deinit();
    view->GetObject()->SetActive(false);
    view->GetObject()->SetSiblingIndex(Layout->ChildCount());
    std::erase(activeTiles, view);
    TilePool.emplace_back(view);
}

// Later types of blocks lie over earlier ones.
void UIMine::SortTiles() {
    auto order = [](const Ref<UIMineTile>& view) {
        const EntityMine::Tile& tile = *view->Target();
        return 1000 * tile.Block->id + tile.NodeInGridIndex();
    };
    std::stable_sort(activeTiles.begin(), activeTiles.end(),
                     [&](const auto& left, const auto& right) { return order(left) < order(right); });
    for (std::size_t i = 0; i < activeTiles.size(); ++i) activeTiles[i]->GetObject()->SetSiblingIndex(int(i));
}

UIMineTile* UIMine::GetTile(int x, int row) const {
    return Extensions::Get(Tiles, row, x);
}

Vector3 UIMine::GetGridPosition(int x, int y) const {
    return {offsetX + tileWidth * float(x), -tileHeight * (float(y - local2global) + 0.5f), 0};
}

void UIMine::PlaceEffect(SceneObject* effect, const Vector3& place) const {
    WidgetFrame frame = RectangleNode::Of(OresLayout)->Frame();
    auto lens = GameCamera::CameraActive();
    CameraMath camera = lens->Math();
    effect->SetRotation(lens->GetObject()->Rotation());
    effect->SetPosition(DropContainer::GetCameraPoint(Vector3(frame.ToScreen({place.x, place.y}))));
    float depth = camera.WorldToScreen(effect->Position()).z;
    effect->SetLocalScale(Vector3::One() * (tileWidth * frame.right.x * camera.WorldPerPixel(depth)));
}

// The blocks, and their neighbours' edges.
void UIMine::RefreshTiles(const TileList& tiles) {
    std::vector<UIMineTile*> touched;
    for (const SharedTile& tile : tiles) {
        int row = tile->Y - local2global;
        Extensions::AddOnce(touched, GetTile(tile->X, row));
        for (const IntPair& side : EntityMine::Tile::Dir4) {
            Extensions::AddOnce(touched, GetTile(tile->X + side.Left, row + side.Right));
        }
    }
    for (UIMineTile* view : touched) {
        if (view) view->RefreshBlock();
    }
}

void UIMine::RefreshShadows(const TileList& tiles) {
    std::vector<UIMineTile*> touched;
    for (const SharedTile& tile : tiles) {
        for (int row = -1; row <= 1; ++row) {
            for (int x = -1; x <= 1; ++x) {
                Extensions::AddOnce(touched, GetTile(tile->X + x, tile->Y - local2global + row));
            }
        }
    }
    for (UIMineTile* view : touched) {
        if (!view) continue;
        view->RefreshShadowMask();
        view->RefreshOre();
    }
}

void UIMine::SetHighlight(const TileList& tiles, UIMineTile::HighlightType type) {
    HideHighlight();
    for (const SharedTile& tile : tiles) {
        UIMineTile* view = GetTile(tile->X, tile->YLocal());
        if (!view) continue;
        currentHighlight.emplace_back(view);
        view->ShowHighlight(type);
    }
}

void UIMine::HideHighlight() {
    for (const Ref<UIMineTile>& view : currentHighlight) view->HideHightlight(false);
    currentHighlight.clear();
}

// ---- Ores ----

EntityMine::SharedOre UIMine::OreFind(int x, int y) const {
    return Extensions::Get(target->Ores, Extensions::IndexOf(target->Ores, [&](const SharedOre& ore) {
                               return ore->X == x && ore->Y == y;
                           }));
}

UIMineItem* UIMine::OreView(const SharedOre& ore) const {
    return Extensions::Get(
        Ores, Extensions::IndexOf(Ores, [&](const Ref<UIMineItem>& view) { return view->Target() == ore; }));
}

void UIMine::OreCreate(const SharedOre& ore, int y) {
    auto view = ore->Ore->Prefab->GetObject()->Copy(OresLayout)->GetComponent<UIMineItem>();
    view->GetObject()->SetLocalPosition(GetGridPosition(ore->X, y));
    view->Init(ore);
    Ores.push_back(view);
    Audio::Play("PickOre");
}

// ---- One thing after another ----

void UIMine::AddAnimation(AnimationQueueElement element) {
    auto isQueued = [&](const AnimationQueueElement& other) { return other.Reference == element.Reference; };
    if (element.Reference && Extensions::Contains(animationQueue, isQueued)) return;
    auto place =
        std::upper_bound(animationQueue.begin(), animationQueue.end(), element,
                         [](const auto& left, const auto& right) { return left.Priority < right.Priority; });
    animationQueue.insert(place, std::move(element));
    if (!animationRoutine.IsRunning()) animationRoutine = StartRoutine(this, PlayAnimations());
}

Routine UIMine::PlayAnimations() {
    co_await NextFrame();
    co_await NextFrame();
    while (!animationQueue.empty()) {
        AnimationQueueElement element = std::move(animationQueue.front());
        animationQueue.erase(animationQueue.begin());
        if (element.Act) {
            element.Act();
            continue;
        }
        co_await NextFrame();
        co_await element.Function();
    }
}

void UIMine::OnToolUsed(EntityMine::ToolLogic* logic, SharedTile tile, const TileList& tiles) {
    AddAnimation({100, [this, tool = logic->Settings, tile, tiles] {
                      return UIMineToolAnimation::PlayAnimation(this, tile, tool, tiles);
                  }});
}

void UIMine::OnTilesModified(const TileList& tiles) {
    AddAction([this, tiles] { RefreshTiles(tiles); });
}

void UIMine::OnTileVisibilityChanged(const TileList& tiles) {
    AddAction([this, tiles] { RefreshShadows(tiles); });
}

void UIMine::OnOreMined(SharedTile, SharedOre ore) {
    AddAction([this, ore, y = ore->Y] { OreCreate(ore, y); });
}

void UIMine::OnOreGathered(SharedOre ore) {
    AddAnimation({100, [this, ore] { return Gather(ore); }});
}

Routine UIMine::Gather(SharedOre ore) {
    Ref<UIMineItem> view = OreView(ore);
    if (!view) co_return;
    std::erase(Ores, view);
    view->PlayGather(Box);
    co_await Seconds(0.1);
}

void UIMine::OnOreMoved(SharedOre ore, int yFrom) {
    AddAnimation({102, [this, ore, yFrom] { return Fall(ore, yFrom); }, {}, ore.get()});
}

Routine UIMine::Fall(SharedOre ore, int yFrom) {
    Ref<UIMineItem> view = OreView(ore);
    if (!view) co_return;
    float seconds = 0.3f + 0.3f * float(std::abs(ore->Y - yFrom));
    co_await view->Move(GetGridPosition(ore->X, yFrom), GetGridPosition(ore->X, ore->Y), seconds);
}

// ---- Descent ----

void UIMine::OnLineAdded(const TileList&, int depth) {
    // Several lines share the dust and the noise.
    static constexpr char start[] = "StartDescending", stop[] = "StopDescending";
    AddAnimation({100, {}, [this] { StartDescending(); }, start});
    AddAnimation({100, [this, floor = target->Tiles[std::size_t(GridHeight - 1)], depth,
                        offset = target->Local2Global(0)] { return Descend(floor, depth, offset); }});
    AddAnimation({101, {}, [this] { StopDescending(); }, stop});
}

Routine UIMine::Descend(TileList floorLine, int depth, int offset) {
    Vector3 start = Scroller->LocalPosition() - Vector3(0, tileHeight, 0);
    local2global = offset;
    std::vector<Ref<UIMineTile>> leaving = NextLine(floorLine);
    for (float time = 0; time < 1; time += 2 * Time::Delta()) {
        Vector3 shake(Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f), 0);
        Scroller->SetLocalPosition(Vector3::Lerp(start, scrollerDefaultPosition, time) + shake);
        co_await NextFrame();
    }
    Scroller->SetLocalPosition(scrollerDefaultPosition);
    DepthCounter->text = std::to_string(depth);
    for (const Ref<UIMineTile>& view : leaving) TilePush(view);
}

std::vector<Ref<UIMineTile>> UIMine::NextLine(const TileList& floorLine) {
    for (const Ref<SceneObject>& layer : {Layout, OresLayout}) {
        for (const Ref<SceneObject>& child : layer->Children()) {
            child->SetLocalPosition(child->LocalPosition() + Vector3(0, tileHeight, 0));
        }
    }
    std::rotate(Tiles.begin(), Tiles.begin() + 1, Tiles.end());
    std::vector<Ref<UIMineTile>> leaving = Tiles.back();
    for (int x = 0; x < GridWidth; ++x) {
        AddTile(floorLine[std::size_t(x)], x, GridHeight - 1);
        for (int row = GridHeight - 4; row < GridHeight - 1; ++row) GetTile(x, row)->RefreshBlock();
    }
    SortTiles();
    return leaving;
}

void UIMine::StartDescending() {
    PlaceEffect(DustParticles->GetObject(), GetGridPosition(GridWidth / 2, local2global + GridHeight - 1));
    DustParticles->Play();
    Audio::Stop(descendSound);
    descendSound = Audio::Play("MineDescend", {.fadeIn = 0.15f, .loop = true});
}

void UIMine::StopDescending() {
    DustParticles->Stop();
    Audio::Stop(std::exchange(descendSound, 0), 0.4f);
}
