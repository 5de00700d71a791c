#include "sdk/Scripts/Bubbles/CustomerBubbleCreator.h"

#include "engine/view/SpriteRenderer.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Bubbles/BubbleNode.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// What hangs there already stays as it is, as somebody may be about to tap it. Over it he may be speaking.
void Show(SceneObject* node, const SharedQuest& quest) {
    const ItemData* item = quest && !quest->tasks.empty() ? quest->tasks.front()->Data() : nullptr;
    for (const IconBubble* shown : Bubbles::GetBubbles<IconBubble>(node, false)) {
        if (item && shown->icon && shown->icon->sprite == item->icon) return;
    }
    Bubbles::HideAll(node, false);
    CustomerBubbleCreator::MakeBubble(quest, node, "");
}

}  // namespace

void CustomerBubbleCreator::Init() {
    EntityNPC::OnQuestRemind.Add(
        [](EntityNPC* character, SharedQuest quest, bool hide) { ShowBubble(character, quest, hide); });
    EntityNPC::OnGlobalSold.Add([](EntityNPC* character, SharedQuest quest) { OnSell(character, quest); });
    EntityNPC::OnGlobalRejected.Add(
        [](EntityNPC* character, SharedQuest quest) { HideBubble(character, quest); });
    EntityCutsceneMermaid::OnQuestRemind.Add(
        [](EntityCutsceneMermaid* giver, SharedQuest quest) { ShowBubble(giver, quest); });
}

// As long as the character stands there. Over a passer-by it would hide what the player is about to tap.
void CustomerBubbleCreator::ShowBubble(EntityNPC* character, const SharedQuest& quest, bool hide) {
    if (!character->GetPlayer()->IsCurrent()) return;
    bool isPassingBy = hide && character->IsWalking();
    Show(character->BubbleNode(), character->IsWaitingForQuest() && !isPassingBy ? quest : nullptr);
}

void CustomerBubbleCreator::ShowBubble(EntityCutsceneMermaid* giver, const SharedQuest& quest) {
    if (giver->GetPlayer()->IsCurrent()) Show(giver->BubbleNode(), quest);
}

BubbleGroup* CustomerBubbleCreator::MakeBubble(const SharedQuest& quest, SceneObject* node,
                                               const std::string& name) {
    if (!quest || quest->tasks.empty() || !quest->tasks.front()->Data() || !node) return nullptr;
    return Bubbles::ShowCustom(node, name, {Bubbles::BIcon(quest->tasks.front()->Data()->icon)});
}

void CustomerBubbleCreator::OnSell(EntityNPC* character, const SharedQuest&) {
    if (SceneObject* node = character->BubbleNode()) {
        // What it wished for would come back once the smile is gone.
        Bubbles::HideAll(node, false);
        Bubbles::Hide(Bubbles::ShowCustom(node, {Bubbles::BSmile()}), 3);
    }
}

void CustomerBubbleCreator::HideBubble(EntityNPC* character, const SharedQuest&) {
    Bubbles::HideAll(character->BubbleNode(), false);
}
