#include "game/Scripts/GUI/Windows/UIItemHInt.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/Producers.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void UIItemHInt::Fields(FieldVisitor& fields) {
    HintBase::Fields(fields);
    fields("descriptionText", descriptionText)("ShowButton", ShowButton);
}

void UIItemHInt::Init(const SharedItem& item) {
    if (!item || !item->Data() || item->Category() == ItemCategory::Currency) return;
    if (!IsOpened() && !Open()) return;
    ShowButton->GetObject()->SetActive(!GameCamera::IsRestricted(MapRestrictions::UI));
    ShowButton->onClick.Clear();
    ShowButton->onClick.Add(this, [this, item] { ShowItem(item); });
    Show(item->name(), true);
}

void UIItemHInt::Init(const EntityData* entity) {
    if (!entity || (!IsOpened() && !Open())) return;
    ShowButton->GetObject()->SetActive(false);
    Show(entity->name, entity->Category() != EntityCategory::House);
}

void UIItemHInt::Show(const std::string& name, bool isDescribed) {
    titleText->text = Extensions::CapitalLocalize(name);
    descriptionText->GetObject()->SetActive(isDescribed);
    if (isDescribed) descriptionText->text = Extensions::Localize(name + "_info");
    WindowBase* below = nullptr;
    for (WindowBase* window : Opened()) {
        if (!below && window != this && !window->Has(WindowSettings::Secondary)) below = window;
    }
    SetOwner(below);
    SetPosition();
}

void UIItemHInt::ShowItem(const SharedItem& item) {
    GUIManager::CloseAllWindows(true);
    Close();
    Extensions::ShowProducerDefault(item);
}

void UIItemHInt::ShowOnTap(Component* cell, Button* button, const SharedItem& item) {
    if (!button) {
        Log::Warning("нет кнопки " + cell->GetObject()->name);
        return;
    }
    button->onClick.Add(cell, [&item] {
        if (auto* hint = GUIManager::GetWindow<UIItemHInt>()) hint->Init(item);
    });
}
