#include "game/Scripts/GUI/Windows/Port/UIRepairBoatInterface.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "game/Scripts/GUI/ItemPrefab.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Localization/Language.h"

void UIRepairBoatInterface::Show(const ItemList& items, Action onUpgrade, const std::string& title,
                                 const std::string& question) {
    if (auto* window = GUIManager::GetWindow<UIRepairBoatInterface>())
        window->Set(items, std::move(onUpgrade), title, question);
}

void UIRepairBoatInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("upgradeButton", upgradeButton)("needsPrefab", needsPrefab);
    fields("questionText", questionText)("titleText", titleText);
}

void UIRepairBoatInterface::OnWake() {
    WindowBase::OnWake();
    closeButton->onClick.Add(this, [this] { Close(); });
    upgradeButton->onClick.Add(this, &UIRepairBoatInterface::Confirm);
}

void UIRepairBoatInterface::Set(const ItemList& items, Action upgrade, const std::string& title,
                                const std::string& question) {
    if (!IsOpened() && !Open()) return;
    needs = items;
    onUpgrade = std::move(upgrade);
    needsPrefab->RefreshList(int(needs.size()));
    for (int i = 0; i < int(needs.size()); ++i) needsPrefab->Cell<ItemPrefab>(i)->Init(needs[std::size_t(i)]);
    questionText->text = Language::Get(question);
    titleText->text = Language::Get(title);
}

void UIRepairBoatInterface::Confirm() {
    // Not a second time while it closes.
    if (!IsOpened()) return;
    if (Action confirmed = onUpgrade) confirmed();
    Upgrade();
}

void UIRepairBoatInterface::OnClose() {
    onUpgrade = {};
    WindowBase::OnClose();
}
