#pragma once

#include "sdk/Scripts/Entities/Components/ComponentSettingsBase.h"
#include "sdk/Scripts/Map/MapObject.h"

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
