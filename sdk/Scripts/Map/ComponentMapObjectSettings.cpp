#include "sdk/Scripts/Map/ComponentMapObjectSettings.h"

#include "engine/base/Fields.h"
#include "engine/content/GivenFields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"
#include "sdk/Scripts/Map/GraphNode.h"

void ComponentMapObjectSettings::Fields(FieldVisitor& fields) {
    ComponentSettingsBase::Fields(fields);
    fields("Size", Size)("ObjectType", ObjectType)("AreaMethod", AreaMethod)("UseSafety", UseSafety);
    fields("Storeable", Storeable)("tentHeight", tentHeight)("IsUsedTentHeight", IsUsedTentHeight);
    fields("SpecifyEntrance", SpecifyEntrance)("Foundation", Foundation)("EditModeIcon", EditModeIcon);
    fields("EntrancePosition", EntrancePosition)("PreEntrancePosition", PreEntrancePosition);
}

void ComponentMapObjectSettings::OnInit() {
    if (Data() && !EditModeIcon && !GivenFields::Has(*this, "EditModeIcon")) EditModeIcon = Data()->icon;
}

MapObject::NodeTest ComponentMapObjectSettings::GetDragLogic() const {
    if (ObjectType == MapObject::Type::YardUnit) return &ByYard;
    auto* row = dynamic_cast<const EntityData*>(Data());
    EntityCategory category = row ? row->Category() : EntityCategory::None;
    bool isLow = category == EntityCategory::Farm || category == EntityCategory::Road ||
                 category == EntityCategory::Decoration;
    return isLow ? MapObject::NodeTest(&IgnoreSafety) : MapObject::NodeTest();
}

bool ComponentMapObjectSettings::IgnoreSafety(const MapObject* dragged, const EntityData*,
                                              const GraphNode* node) {
    return !node->mapObject || node->mapObject == dragged;
}

bool ComponentMapObjectSettings::ByYard(const MapObject*, const EntityData* animal, const GraphNode* node) {
    auto* yard = node->mapObject ? dynamic_cast<EntityYard*>(node->mapObject->Entity()) : nullptr;
    if (!yard || yard->UnitType != animal) return false;
    int most = FilterValues::GetValue(yard->EntityData(), "max", -1);
    return most <= 0 || int(yard->Units.size()) < most;
}

bool ComponentMapObjectSettings::Yard(const MapObject* dragged, const EntityData*, const GraphNode* node) {
    return !node->mapObject || node->mapObject == dragged || node->mapObject->IsOf(EntityCategory::Animal);
}
