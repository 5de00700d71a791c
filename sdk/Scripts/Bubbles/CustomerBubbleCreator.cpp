#include "sdk/Scripts/Bubbles/CustomerBubbleCreator.h"

#include "engine/base/Log.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/User/Player.h"

void CustomerBubbleCreator::Init() {
    Pending("EntityNPC::OnQuestRemind");
    Pending("EntityCutsceneMermaid::OnQuestRemind");
}

void CustomerBubbleCreator::ShowBubble(EntityBase* character, const SharedItem& wish, bool hide) {
    if (!character->GetPlayer()->IsCurrent()) return;
    BubbleGroup* group = MakeBubble(wish, character->BubbleNode(), "");
    if (hide) Bubbles::Hide(group, 2);
}

BubbleGroup* CustomerBubbleCreator::MakeBubble(const SharedItem& wish, SceneObject* node,
                                               const std::string& name) {
    if (!wish || !wish->Data() || !node) return nullptr;
    return Bubbles::ShowCustom(node, name, {Bubbles::BIcon(wish->Data()->icon)});
}

void CustomerBubbleCreator::OnSell(EntityBase* character) {
    if (SceneObject* node = character->BubbleNode()) {
        Bubbles::Hide(Bubbles::ShowCustom(node, {Bubbles::BSmile()}), 3);
    }
}

void CustomerBubbleCreator::HideBubble(EntityBase* character) {
    Bubbles::HideAll(character->BubbleNode(), false);
}
