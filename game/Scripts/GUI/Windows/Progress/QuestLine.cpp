#include "game/Scripts/GUI/Windows/Progress/QuestLine.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/GUI/GUIManager.h"

void QuestLine::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("itemImage", itemImage)("itemProgress", itemProgress)("itemDescription", itemDescription);
    fields("infoButton", infoButton)("okImage", okImage);
}

void QuestLine::OnWake() {
    infoButton->onClick.Add(this, &QuestLine::ShowWhere);
}

void QuestLine::Init(const QuestActions::Objective& objective) {
    Objective = objective;
    itemImage->sprite = objective.Icon();
    itemImage->color = itemImage->sprite ? Color::White() : Color::White().WithAlpha(0);
    itemDescription->text = objective.Text;
    itemProgress->GetObject()->SetActive(objective.MaxProgress > 1);
    itemProgress->text = std::to_string(objective.Progress) + " / " + std::to_string(objective.MaxProgress);
    okImage->GetObject()->SetActive(objective.IsComplete());
    infoButton->GetObject()->SetActive(!objective.IsComplete());
}

void QuestLine::ShowWhere() {
    GUIManager::CloseAllWindows(false);
    Objective->Show();
}
