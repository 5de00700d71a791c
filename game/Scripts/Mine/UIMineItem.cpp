#include "game/Scripts/Mine/UIMineItem.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/base/Time.h"
#include "engine/device/Audio.h"
#include "engine/interface/Image.h"
#include "engine/motion/Easing.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"
#include "game/Scripts/GUI/ResourceIndicator.h"
#include "game/Scripts/Mine/EntityMineOreItem.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Drawing/Materials.h"

namespace {

// How high things fly, in units of the window.
constexpr Vector3 boxTop{0, 40, 0};
constexpr Vector3 arc{0, 120, 0};

}  // namespace

void UIMineItem::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("ItemImage", ItemImage)("GatherSound", GatherSound);
}

void UIMineItem::Init(const EntityMine::SharedOre& ore) {
    target = ore;
    if (ItemImage && !ore->Container.empty()) ItemImage->sprite = ore->Container[0]->Data()->icon;
}

void UIMineItem::PlaySound() const {
    if (!GatherSound.empty()) Audio::Play(GatherSound);
}

// Nobody waits any more for one that was on its way.
void UIMineItem::OnDisabled() {
    if (playGatherRoutine) Destroy(GetObject());
}

RoutineHandle UIMineItem::Move(Vector3 start, Vector3 end, float seconds) {
    return moveRoutine = StartRoutine(this, MoveRoutine(start, end, seconds));
}

Routine UIMineItem::MoveRoutine(Vector3 start, Vector3 end, float seconds) {
    bool isRising = true;
    for (float time = 0; time < 1;) {
        time = std::min(1.0f, time + Time::Delta() / seconds);
        Vector3 place = Vector3::Lerp(start, end, Maths::ClampToOne(Easing::easeOutBounce(0, 1, time)));
        float rise = place.y - GetObject()->LocalPosition().y;
        // It hits the ground.
        if (rise > 0 && !isRising) PlaySound();
        isRising = rise >= 0;
        GetObject()->SetLocalPosition(place);
        co_await NextFrame();
    }
    PlaySound();
}

RoutineHandle UIMineItem::PlayGather(Ref<ResourceIndicator> box) {
    return playGatherRoutine = StartRoutine(this, PlayGatherAnimator(box));
}

Routine UIMineItem::PlayGatherAnimator(Ref<ResourceIndicator> box) {
    SceneObject* view = GetObject();
    view->SetParent(box->GetObject()->GetParent());
    Vector3 start = view->LocalPosition();
    Vector3 end = box->GetObject()->LocalPosition() + boxTop;
    for (Image* image : view->GetComponentsInChildren<Image>(true)) {
        image->material = Materials::Get(MaterialType::UIPostDraw);
    }
    for (float time = 0; time < 1;) {
        time = std::min(1.0f, time + Time::Delta());
        view->SetLocalPosition(Vector3::Lerp(start, end, time) +
                               arc * std::sin(std::numbers::pi_v<float> * time));
        view->SetLocalScale(Vector3::One() * std::min(1.0f, 4 * (1 - time)));
        co_await NextFrame();
    }
    PlaySound();
    box->FinalPulse();
    Destroy(view);
}
