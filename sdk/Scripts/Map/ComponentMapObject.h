#pragma once

#include <optional>
#include <vector>

#include "engine/base/Event.h"
#include "sdk/Scripts/Entities/Components/ComponentBase.h"
#include "sdk/Scripts/Entities/Components/ComponentDataBase.h"
#include "sdk/Scripts/Entities/Components/ComponentSettingsBase.h"
#include "sdk/Scripts/Map/MapObject.h"

class ComponentMapObject;
class Sprite;

// How much ground an entity type takes, and what may be done with it there.
class ComponentMapObjectSettings : public ComponentSettingsBase {
public:
    MapObject::Type ObjectType = MapObject::Type::Normal;
    MapObject::AreaType AreaMethod = MapObject::AreaType::Normal;
    // A ring of free cells around it.
    bool UseSafety = false;
    // It may be put into the storage.
    bool Storeable = false;
    // Cells on the ground, and the height.
    Vector3 Size;
    float tentHeight = 0;
    bool IsUsedTentHeight = false;
    bool SpecifyEntrance = false;
    // The tile that shows its ground while buildings are moved.
    Ref<SceneObject> Foundation;
    // The row's own icon unless content says otherwise.
    const Sprite* EditModeIcon = nullptr;
    // From its middle: the door, and the point before it.
    Vector3 EntrancePosition;
    Vector3 PreEntrancePosition;

    void Fields(FieldVisitor& fields) override;
    void OnInit() override;
    float TentHeight() const { return IsUsedTentHeight ? tentHeight : Size.y; }
    Vector3 WorldSize() const { return {Size.x, TentHeight(), Size.z}; }
    // None leaves it to the map's own rules.
    MapObject::NodeTest GetDragLogic() const;

    static bool IgnoreSafety(const MapObject* dragged, const EntityData* row, const GraphNode* node);
    static bool ByYard(const MapObject* dragged, const EntityData* row, const GraphNode* node);
    static bool Yard(const MapObject* dragged, const EntityData* row, const GraphNode* node);
};

// The link between an entity and its presence on the map. Taps arrive here.
class ComponentMapObjectData : public ComponentDataBase<ComponentMapObject, ComponentMapObjectSettings> {
public:
    // Whether the town is the player's own. All are asked; one that answers yes has taken the tap.
    ConsentEvent<bool> OnSelectFirst;
    Event<bool> OnSelectSecond;
    // None while nothing is shown.
    Ref<MapObject> mapObject;
    bool FocusOnTap = true;
    MapObject::Type ObjectType = MapObject::Type::Normal;
    MapObject::AreaType AreaMethod = MapObject::AreaType::Normal;
    bool UseSafety = false;
    bool Storeable = false;
    // It moves about, and the camera goes with it.
    bool IsDynamic = false;
    bool AllowOtherPlayerClicks = false;

    // Turned as it stands.
    Vector3 MapSize() const;
    void SetMapSize(const Vector3& size);
    const MapObject::NodeTest& IsNodeAvailable() const { return isNodeAvailable; }
    void SetIsNodeAvailable(MapObject::NodeTest test);
    bool IsFlipped() const { return isFlipped; }
    void SetIsFlipped(bool value) { SetFlipped(value, true); }
    void SetFlipped(bool value, bool applyToMap);
    bool IsDraggable() const { return isDraggable; }
    void SetIsDraggable(bool value);

    // ---- Whether it can be tapped. Blockers vote; the highest priority wins, of equal ones the latest ----
    bool IsClickable() const { return isClickable; }
    void IsClickableSet(const Object* blocker, bool isClickable, std::uint8_t priority);
    void IsClickableReset(const Object* blocker);

    bool GotEntrance() const { return Settings()->SpecifyEntrance; }
    static Vector3 EntrancePosition(const Vector3& position, const Vector3& entrance, bool isFlipped);
    Vector3 EntrancePosition() const;
    Vector3 PreEntrancePosition() const;

    void Pump();
    void StartDisney(SceneObject* object = nullptr);
    void StopDisney(SceneObject* object = nullptr);
    // As if it had been tapped.
    void OnObjectSelect();
    // Saves keep the flip of now until it is let go.
    void HoldSavedFlip(bool isHeld);

    void OnViewEnable(EntityView* view) override;
    void OnViewDisable() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;

protected:
    void OnInit() override;
    std::vector<const ClassInfo*> GetRequirements() const override { return {&ClassInfo::Of<MapObject>()}; }

private:
    struct Vote {
        Ref<const Object> blocker;
        bool isClickable;
        std::uint8_t priority;
    };
    void IsClickableUpdate();

    std::optional<Vector3> CustomMapSize;
    MapObject::NodeTest isNodeAvailable;
    std::vector<Vote> votes;
    std::optional<bool> savedFlip;
    bool isClickable = true;
    bool isFlipped = false;
    bool isDraggable = true;
    bool isFlippedDefault = false;
};

class ComponentMapObject : public ComponentBase<ComponentMapObjectSettings, ComponentMapObjectData> {
public:
    std::string NameShort() const override { return "MAP"; }
    std::string NameFull() const override { return "Map Object"; }

    static std::optional<Vector3> GetSize(const EntityData* row);
    static std::optional<Bounds> GetBounds(const EntityData* row, const Vector3& position, bool isFlipped);
    static std::optional<Bounds> GetBounds(const EntityBase* entity, bool isFlipped);

protected:
    UpdateEvent Events() const override { return UpdateEvent::Noone; }
};
