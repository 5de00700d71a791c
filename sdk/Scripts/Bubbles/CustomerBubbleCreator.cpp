#include "sdk/Scripts/Bubbles/CustomerBubbleCreator.h"

#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"
#include "sdk/Scripts/User/Player.h"

void CustomerBubbleCreator::Init() {
    EntityNPC::OnQuestRemind.Add(&ShowBubble);
    EntityNPC::OnGlobalSold.Add(&OnSell);
    EntityNPC::OnGlobalRejected.Add(&HideBubble);
    EntityCutsceneMermaid::OnQuestRemind.Add(&ShowBubble);
}

void CustomerBubbleCreator::ShowBubble(EntityNPC* character, SharedQuest quest, bool hide) {
    if (!character->IsWaitingForQuest() || !character->GetPlayer()->IsCurrent()) return;
    BubbleGroup* group = MakeBubble(quest, character->BubbleNode(), "");
    if (hide) Bubbles::Hide(group, 2);
}

void CustomerBubbleCreator::ShowBubble(EntityCutsceneMermaid* giver, SharedQuest quest) {
    if (giver->GetPlayer()->IsCurrent()) Bubbles::Hide(MakeBubble(quest, giver->BubbleNode(), ""), 2);
}

BubbleGroup* CustomerBubbleCreator::MakeBubble(const SharedQuest& quest, SceneObject* node,
                                               const std::string& name) {
    if (!quest || quest->tasks.empty() || !quest->tasks.front()->Data() || !node) return nullptr;
    return Bubbles::ShowCustom(node, name, {Bubbles::BIcon(quest->tasks.front()->Data()->icon)});
}

void CustomerBubbleCreator::OnSell(EntityNPC* character, SharedQuest) {
    if (SceneObject* node = character->BubbleNode())
        Bubbles::Hide(Bubbles::ShowCustom(node, {Bubbles::BSmile()}), 3);
}

void CustomerBubbleCreator::HideBubble(EntityNPC* character, SharedQuest) {
    Bubbles::HideAll(character->BubbleNode(), false);
}
