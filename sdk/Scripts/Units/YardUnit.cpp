#include "sdk/Scripts/Units/YardUnit.h"

#include "engine/world/BoxCollider.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"
#include "sdk/Scripts/Units/UnitAppearance.h"
#include "sdk/Scripts/Units/UnitPathMono.h"

void YardUnit::Fields(FieldVisitor& fields) {
    Unit::Fields(fields);
    fields("AutomaticWalkTarget", AutomaticWalkTarget)("speed", speed);
}

void YardUnit::OnWake() {
    Unit::OnWake();
    collider = GetComponent<BoxCollider>();
}

void YardUnit::Start() {
    view = GetObject()->GetComponentInParent<MapObject>();
    if (!AutomaticWalkTarget) return;
    if (auto way = AutomaticWalkTarget->GetComponent<UnitPathMono>()) return MoveAround(&way->Path);
    auto building = AutomaticWalkTarget->GetComponent<MapObject>();
    Ref<BoxCollider> box = building ? building->Collider() : nullptr;
    if (!box) box = AutomaticWalkTarget->GetComponent<BoxCollider>();
    if (box) MoveAroundGlobal(Extensions::GetPoint(*box), Extensions::xz(box->size));
}

float YardUnit::RowValue(const char* name) const {
    return FilterValues::GetValue(View()->Entity->EntityData(), name, 0.5f);
}

float YardUnit::GetSpeed() const {
    return View() ? RowValue("speed") : 0.5f;
}

float YardUnit::GetHalfSize() const {
    return View() ? RowValue("size") / 2 : 0.25f;
}

void YardUnit::Set(const Vector3&, float, float) {}

void YardUnit::OnTap() {
    Pause(2);
    if (appearance) {
        appearance->OnPause();
        TweenScaleMulti::Begin(appearance->ScalingNode, 0.3f, appearance->BaseScale,
                               {{1, 1, 1}, {1.1f, 0.8f, 1.1f}, {0.95f, 1.1f, 0.95f}, {1, 1, 1}});
    }
    if (view) view->OnTap();
}
