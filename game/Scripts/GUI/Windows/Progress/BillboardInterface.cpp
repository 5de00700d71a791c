#include "game/Scripts/GUI/Windows/Progress/BillboardInterface.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/InputField.h"
#include "game/Scripts/CityBillboard/CityBillboard.h"
#include "sdk/Scripts/GUI/GUIManager.h"

void BillboardInterface::Show() {
    GUIManager::OpenWindow<BillboardInterface>();
}

void BillboardInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("okButton", okButton)("inputField", inputField);
}

void BillboardInterface::OnOpen() {
    WindowBase::OnOpen();
    inputField->SetText(CityBillboard::IsDefaultName() ? "" : CityBillboard::CityName());
    closeButton->onClick.Add(this, [this] { Close(); });
    okButton->onClick.Add(this, &BillboardInterface::RenameCity);
    inputField->onEntered.Add(this, [this](const std::string&) { RenameCity(); });
    inputField->EditAnew();
}

void BillboardInterface::OnClose() {
    closeButton->onClick.Clear();
    okButton->onClick.Clear();
    inputField->onEntered.Clear();
    WindowBase::OnClose();
}

void BillboardInterface::RenameCity() {
    if (auto sign = CityBillboard::instance()) sign->SetCityName(inputField->GetText());
    Close();
}
