#include "sdk/Scripts/GUI/UIDialog.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialogButton.h"
#include "sdk/Scripts/GUI/UIDialogInput.h"
#include "sdk/Scripts/GUI/UIDialogItems.h"
#include "sdk/Scripts/GUI/UIDialogProgressbar.h"
#include "sdk/Scripts/GUI/UIDialogText.h"
#include "sdk/Scripts/GUI/UIDialogVideo.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void UIDialog::TypeLink::Fields(FieldVisitor& fields) {
    fields("Kind", Kind)("Prefab", Prefab);
}

// ---- Parts ----

namespace {

// Each class of parts says in its Init what it needs.
template <class Part, class... Parameters, class... Values>
UIDialog::Data MakePart(UIDialog::Kind kind, void (Part::*init)(Parameters...), Values... values) {
    return {kind, [=](const UIDialogPart& part) { (*part.GetComponent<Part>().*init)(values...); }};
}

}  // namespace

UIDialog::Data UIDialog::Label(const std::string& text) {
    return MakePart(Kind::Label, &UIDialogText::Init, text);
}

UIDialog::Data UIDialog::ItemList(const std::string& message, const ::ItemList& items) {
    return MakePart(Kind::ItemList, &UIDialogItems::Init, message, items);
}

UIDialog::Data UIDialog::ItemListBuy(const std::string& message, const ::ItemList& items, Action onBought) {
    return MakePart(Kind::ItemListBuy, &UIDialogItems::InitBuy, message, items, onBought);
}

UIDialog::Data UIDialog::TextInput(const std::string& background,
                                   std::function<void(const std::string&)> onChange) {
    return MakePart(Kind::TextInput, &UIDialogInput::Init, background, onChange);
}

UIDialog::Data UIDialog::Progressbar(int current, int max) {
    return MakePart(Kind::Progressbar, &UIDialogProgressbar::Init, current, max);
}

UIDialog::Data UIDialog::StorageProgressbar(int current, int max) {
    return MakePart(Kind::StorageProgressbar, &UIDialogProgressbar::Init, current, max);
}

UIDialog::Data UIDialog::TimerProgressbar(std::int64_t targetTime, int length, Action onTimerReached,
                                          Action onSpeedup, const std::string& timeTag) {
    UIDialogProgressbar::Timer timer{targetTime, length, onTimerReached, onSpeedup, timeTag};
    return MakePart(Kind::TimerProgressbar, &UIDialogProgressbar::InitTimer, timer);
}

UIDialog::Data UIDialog::VideoButton(const SharedItem& received, Action onWatched) {
    return MakePart(Kind::VideoButton, &UIDialogVideo::Init, received, onWatched);
}

UIDialog::Data UIDialog::Button(enum Kind kind, const std::string& text, Action onPressed, bool callOnClose,
                                const SharedItem& item) {
    return MakePart(kind, &UIDialogButton::Init, text, onPressed, callOnClose, item);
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
    GUIManager::CallInQueue([=] { Show(title, parts); });
}

void UIDialog::ShowQueued(const std::string& title, const std::string& dialog, const Parts& buttons,
                          const ::ItemList& items, const std::string& topDialog) {
    GUIManager::CallInQueue([=] { Show(title, dialog, buttons, items, topDialog); });
}

void UIDialog::ShowOffer(const std::string& title, const std::string& question, const ::ItemList& price,
                         const Action& onConfirm) {
    auto showAgain = [=] { ShowOffer(title, question, price, onConfirm); };
    Parts parts{Label(question), ItemListBuy("", price, showAgain)};
    if (SharedItem reward = Payment::GetVideoReward(Payment::GetResourceShortage(price)))
        parts.push_back(VideoButton(reward));
    parts.push_back(ButtonConfirm(onConfirm));
    Show(title, parts);
}

void UIDialog::ShowWork(const EntityData& built, const ::ItemList& needed, const Action& onConfirm) {
    std::string question = Language::Get("build_text", {Extensions::CapitalLocalize(built.name)});
    ShowOffer(Language::Get("build_title"), question, needed, onConfirm);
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
        part->Owner = this;
    }
    part->GetObject()->SetSiblingIndex(panel->ChildCount() - 1);
    part->GetObject()->SetActive(true);
    existing.push_back({data.Kind, part});
    data.Fill(*part);
}
