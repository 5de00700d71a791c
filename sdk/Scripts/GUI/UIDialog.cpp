#include "sdk/Scripts/GUI/UIDialog.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialogParts.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/Player.h"

void UIDialog::TypeLink::Fields(FieldVisitor& fields) {
    fields("Kind", Kind)("Prefab", Prefab);
}

UIDialog::Data UIDialog::TimerProgressbar(std::int64_t targetTime, int length, Action onTimerReached,
                                          Action onSpeedup, const Sprite* icon, const std::string& timeTag) {
    return {.Kind = Kind::TimerProgressbar,
            .Icon = icon,
            .Current = int(Clocks::time + length - targetTime),
            .Max = length,
            .TargetTime = targetTime,
            .OnTimerReached = std::move(onTimerReached),
            .OnSpeedup = std::move(onSpeedup),
            .TimeTag = timeTag};
}

UIDialog::Data UIDialog::Button(enum Kind kind, const std::string& text, Action onPressed, bool callOnClose,
                                const SharedItem& item) {
    Data data{.Kind = kind, .Text = text, .OnPressed = std::move(onPressed), .CallOnClose = callOnClose};
    if (item) data.Items.push_back(item);
    return data;
}

// ---- Showing ----

void UIDialog::Show(const std::string& title, const Parts& parts, Action onCancel) {
    UIDialog* dialog = GetElement<UIDialog>();
    if (!dialog) return;
    dialog->Replace();
    dialog->onClose = std::move(onCancel);
    dialog->Init(title, parts);
}

UIDialog::Parts UIDialog::Compose(const std::string& dialog, const Parts& buttons, const ::ItemList& items,
                                  const std::string& topDialog) {
    Parts parts;
    if (!topDialog.empty()) parts.push_back(Label(topDialog));
    if (!dialog.empty() || !items.empty()) parts.push_back(ItemList(dialog, items));
    parts.insert(parts.end(), buttons.begin(), buttons.end());
    return parts;
}

void UIDialog::Show(const std::string& title, const std::string& dialog, const Parts& buttons,
                    const ::ItemList& items, const std::string& topDialog) {
    Show(title, Compose(dialog, buttons, items, topDialog));
}

void UIDialog::ShowQueued(const std::string& title, const Parts& parts) {
    if (GUIManager::Instance()) GUIManager::Instance()->CallInQueue([=] { Show(title, parts); });
}

void UIDialog::ShowQueued(const std::string& title, const std::string& dialog, const Parts& buttons,
                          const ::ItemList& items, const std::string& topDialog) {
    if (!GUIManager::Instance()) return;
    GUIManager::Instance()->CallInQueue([=] { Show(title, dialog, buttons, items, topDialog); });
}

void UIDialog::ShowWork(const ::ItemList& needed, Action onConfirm) {
    Parts parts{Label(Language::Get("build_text")), ItemList("", needed)};
    auto missing = std::ranges::find_if(needed, [](const SharedItem& item) {
        return item->Category() != ItemCategory::Currency && !Player::Current()->Items->CanRemoveItem(item);
    });
    if (missing != needed.end()) parts.push_back(VideoButton(Item::Make((*missing)->id(), 1)));
    parts.push_back(ButtonConfirm(std::move(onConfirm)));
    Show(Language::Get("build_title"), parts);
}

// ---- The window ----

void UIDialog::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("titleText", titleText)("elementPanel", elementPanel)("buttonPanel", buttonPanel);
    fields("links", links)("closeButton", closeButton);
}

void UIDialog::OnWake() {
    if (closeButton) closeButton->onClick.Add(this, [this] { Close(); });
}

void UIDialog::Replace() {
    if (IsOpened()) Close(true);
}

void UIDialog::Init(const std::string& title, const Parts& parts) {
    int current = ++shownCount;
    PushEverything();
    titleText->text = title;
    buttonPanel->SetActive(std::ranges::any_of(parts, &Data::IsButton));
    for (const Data& data : parts) {
        Pull(data);
        // A timer that is over may have shown another dialog, whose parts these are not.
        if (shownCount != current) return;
    }
    WindowBase::Open();
}

UIDialog::Action UIDialog::ExecuteAndClose(Action action) {
    return [this, action] {
        onClose = nullptr;
        Close();
        if (action) action();
    };
}

void UIDialog::OnClose() {
    Action action = std::exchange(onClose, nullptr);
    if (action) action();
}

void UIDialog::PushEverything() {
    for (Shown& shown : existing) {
        shown.Part->GetObject()->SetActive(false);
        pool.push_back(shown);
    }
    existing.clear();
}

void UIDialog::Pull(const Data& data) {
    SceneObject* panel = data.IsButton() ? buttonPanel : elementPanel;
    UIDialogPart* part = nullptr;
    auto idle =
        std::find_if(pool.begin(), pool.end(), [&](const Shown& shown) { return shown.Kind == data.Kind; });
    if (idle != pool.end()) {
        part = idle->Part;
        pool.erase(idle);
    } else {
        auto link = std::find_if(links.rbegin(), links.rend(),
                                 [&](const TypeLink& one) { return one.Kind == data.Kind; });
        if (link == links.rend() || !link->Prefab) {
            Log::Error("The dialog has no template for " + std::string(NameOf(data.Kind)));
            return;
        }
        SceneObject* object = link->Prefab->Copy();
        object->SetActive(false);
        object->SetParent(panel, Keep::Local);
        part = object->GetComponent<UIDialogPart>();
    }
    part->GetObject()->SetSiblingIndex(panel->ChildCount() - 1);
    part->GetObject()->SetActive(true);
    existing.push_back({data.Kind, part});
    part->Init(*this, data);
}
