#pragma once

#include <optional>

#include "sdk/Examples/Database/Quests/QuestActions.h"
#include "sdk/Scripts/GUI/GUIItem.h"

class Button;
class Image;
class Label;

// One thing to do in the quest window.
class QuestLine : public GUIItem {
public:
    Ref<Image> itemImage;
    Ref<Label> itemProgress;
    Ref<Label> itemDescription;
    // Leads the player there.
    Ref<Button> infoButton;
    Ref<Image> okImage;
    std::optional<QuestActions::Objective> Objective;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Init(const QuestActions::Objective& objective);

private:
    void ShowWhere();
};
