#include "sdk/Scripts/GUI/MobPicture.h"

#include <algorithm>

#include "engine/interface/RectangleNode.h"
#include "engine/world/BoxCollider.h"
#include "game/Models/NPCs/SkeletonHandle.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Drawing/Billboard.h"
#include "sdk/Scripts/Drawing/BillboardRealtime.h"
#include "sdk/Scripts/Units/NavAgent.h"
#include "sdk/Scripts/Units/Unit.h"
#include "sdk/Scripts/Units/UnitAppearance.h"

namespace {

constexpr int interfaceLayer = 5;

template <class T>
void TurnOff(SceneObject* model) {
    for (T* component : model->GetComponentsInChildren<T>(true)) component->SetEnabled(false);
}

// The town's camera doesn't see it there.
void SetLayer(SceneObject& object) {
    object.layer = interfaceLayer;
    for (const Ref<SceneObject>& child : object.Children()) SetLayer(*child);
}

}  // namespace

void MobPicture::Show(const SceneObject* model, const EntityData* row) {
    for (const Ref<SceneObject>& mob : mobs) {
        if (mob) mob->SetActive(false);
    }
    if (!model) return;
    const std::string& name = row ? row->name : model->name;
    auto known =
        std::ranges::find_if(mobs, [&](const Ref<SceneObject>& mob) { return mob && mob->name == name; });
    SceneObject* mob = known == mobs.end() ? Add(model, row) : known->Get();
    mob->SetActive(true);
    FitInto(GetObject()->GetParent()->GetComponent<RectangleNode>()->Size());
    UnitAppearance::StartAnimationLoop(mob->GetComponentInChildren<UnitAppearance>(), this, animation);
}

// In a window it neither turns, moves nor answers.
SceneObject* MobPicture::Add(const SceneObject* model, const EntityData* row) {
    SceneObject* mob = model->Copy();
    mob->name = row ? row->name : model->name;
    TurnOff<Billboard>(mob);
    TurnOff<BillboardRealtime>(mob);
    TurnOff<UnitAppearance>(mob);
    TurnOff<Unit>(mob);
    TurnOff<NavAgent>(mob);
    TurnOff<ClickerObjectBase>(mob);
    TurnOff<BoxCollider>(mob);
    if (auto skeleton = mob->GetComponentInChildren<SkeletonHandle>(true); skeleton && row)
        skeleton->Init(nullptr, row);
    // In the town its look faces the camera.
    for (UnitAppearance* look : mob->GetComponentsInChildren<UnitAppearance>(true))
        look->GetObject()->SetLocalRotation({});
    SetLayer(*mob);
    mob->SetParent(GetObject(), Keep::Local);
    mob->SetLocalPosition({});
    mob->SetLocalRotation({});
    mob->SetLocalScale({-1, 1, 1});
    mobs.emplace_back(mob);
    return mob;
}
