#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionShowBubble.h"

#include "engine/base/Fields.h"
#include "engine/view/Sprite.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"

void TutorialActionShowBubble::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("FirstTargetOnly", FirstTargetOnly)("Time", Time)("Icon", Icon)("CustomBubble", CustomBubble);
}

void TutorialActionShowBubble::Begin() {
    std::vector<Ref<SceneObject>> objects = AllViews();
    if (FirstTargetOnly && objects.size() > 1) objects.resize(1);
    for (const Ref<SceneObject>& object : objects) ApplyBubble(object);
    Complete();
}

void TutorialActionShowBubble::ApplyBubble(SceneObject* object) {
    SceneObject* node = Bubbles::GetBubbleNode(object);
    if (!CustomBubble) {
        Bubbles::ShowIcon(node, Icon, {}, Time);
    } else if (BubbleGroup* group = Bubbles::ShowCustom(node, {Bubbles::BPrefab(CustomBubble)})) {
        Destroy(group->GetObject(), Time);
    }
}
