#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "sdk/Scripts/Quests/QuestInfo.h"

class Button;
class GUIList;
class Label;

// What an order asks for and pays.
class UIOrderDetailPanel : public Component {
public:
    Ref<Label> title;
    Ref<GUIList> rewardList;
    Ref<GUIList> needList;
    Ref<Button> sendButton;
    Ref<Button> deleteButton;
    // In a group of its own.
    Ref<Button> SpeedUpButton;
    // Names of texts: the first words of the title, and the beginning of the names of all givers.
    std::string orderFor = "order_for";
    std::string giverTag = "order_giver_";

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Init(const SharedQuest& order);

private:
    void Send();
    void Reject();
    void SpeedUp();

    SharedQuest currentQuest;
};
