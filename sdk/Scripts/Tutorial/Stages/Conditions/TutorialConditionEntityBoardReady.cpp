#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionEntityBoardReady.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/QuestConnections.h"
#include "sdk/Scripts/User/Player.h"

void TutorialConditionEntityBoardReady::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("ContinueIfAlreadyDone", ContinueIfAlreadyDone)("AddLackingItems", AddLackingItems);
}

void TutorialConditionEntityBoardReady::Begin() {
    board = LivingTarget<EntityBoard>();
    if (!board) {
        Log::Error("No EntityBoard selected");
        return Complete();
    }
    Player::Current()->Items->ItemsUpdatedEvent.Add(this, &TutorialConditionEntityBoardReady::OnItems);
    board->OnGenerateTasks.Add(this, &TutorialConditionEntityBoardReady::OnOrders);
    if (board->IsAvailable()) {
        addLacking = AddLackingItems;
        if (ContinueIfAlreadyDone) Check();
    } else {
        board->OnAvailable.Add(this, &TutorialConditionEntityBoardReady::Check);
    }
}

void TutorialConditionEntityBoardReady::Check() {
    if (!board || !board->IsAvailable() || IsComplete()) return;
    if (_QuestHelper::IsOneReady(board->Tasks, addLacking, board->name())) Complete();
}

void TutorialConditionEntityBoardReady::End() {
    Player::Current()->Items->ItemsUpdatedEvent.Remove(this, &TutorialConditionEntityBoardReady::OnItems);
    if (!board) return;
    board->OnGenerateTasks.Remove(this, &TutorialConditionEntityBoardReady::OnOrders);
    board->OnAvailable.Remove(this, &TutorialConditionEntityBoardReady::Check);
}
