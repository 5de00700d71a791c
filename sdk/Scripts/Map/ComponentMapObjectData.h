#pragma once

#include <optional>
#include <vector>

#include "engine/base/Event.h"
#include "sdk/Scripts/Entities/Components/ComponentDataBase.h"
#include "sdk/Scripts/Map/ComponentMapObjectSettings.h"
#include "sdk/Scripts/Map/MapObject.h"

class ComponentMapObject;

// The link between an entity and its presence on the map. Taps arrive here.
class ComponentMapObjectData : public ComponentDataBase<ComponentMapObject, ComponentMapObjectSettings> {
public:
    // Whether the town is the player's own. All are asked; one that answers yes has taken the tap.
    ConsentEvent<bool> OnSelectFirst;
    Event<bool> OnSelectSecond;
    // None while nothing is shown.
    Ref<MapObject> mapObject;
    // A tap brings the view here, and lights up the ground.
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

    // ---- Whether it can be tapped. Blockers vote; the highest priority wins, then who joined last ----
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
