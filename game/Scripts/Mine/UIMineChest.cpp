#include "game/Scripts/Mine/UIMineChest.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Easing.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/ResourceIndicator.h"

void UIMineChest::Fields(FieldVisitor& fields) {
    UIMineItem::Fields(fields);
    fields("Anim", Anim)("InsidesPrefab", InsidesPrefab);
}

Routine UIMineChest::PlayGatherAnimator(Ref<ResourceIndicator> box) {
    Anim->Play("open");
    co_await NextFrame();
    co_await Seconds(Anim->StateTimeLeft());
    SceneObject* insides = InsidesPrefab->GetObject()->Copy(GetObject()->GetParent());
    insides->SetPosition(GetObject()->Position());
    auto item = insides->GetComponent<UIMineItem>();
    item->Init(Target());
    co_await item->PlayGather(box);
    for (float time = 0; time < 1;) {
        time = std::min(1.0f, time + Time::Delta());
        GetObject()->SetLocalScale(Vector3::One() * Easing::easeInOutCirc(1, 0, time));
        co_await NextFrame();
    }
    Destroy(GetObject());
}
