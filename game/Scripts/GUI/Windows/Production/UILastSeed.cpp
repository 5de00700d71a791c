#include "game/Scripts/GUI/Windows/Production/UILastSeed.h"

#include <utility>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "game/Scripts/GUI/ItemPrefab.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"

void UILastSeed::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("okButton", okButton)("noButton", noButton)("items", items);
}

void UILastSeed::Show(Action ok, Action no, const ItemList& last) {
    if (auto* window = GUIManager::GetWindow<UILastSeed>()) window->Set(std::move(ok), std::move(no), last);
}

void UILastSeed::Set(Action ok, Action no, const ItemList& last) {
    items->Clear();
    if (!Open()) return;
    for (std::size_t i = 0; i < last.size(); ++i) {
        auto cell = items->Cell<ItemPrefab>(int(i));
        cell->Init(last[i]->id(), std::to_string(last[i]->Count));
    }
    okButton->onClick.Add(this, [this, ok = std::move(ok)] {
        if (ok) ok();
        Close();
    });
    if (no) noButton->onClick.Add(this, std::move(no));
}

void UILastSeed::OnOpen() {
    WindowBase::OnOpen();
    noButton->onClick.Add(this, [this] { Close(); });
}

void UILastSeed::OnClose() {
    okButton->onClick.Clear();
    noButton->onClick.Clear();
    WindowBase::OnClose();
}
