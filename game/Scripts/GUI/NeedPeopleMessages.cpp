#include "game/Scripts/GUI/NeedPeopleMessages.h"

#include <utility>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/UIMainInterface.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Scripts/Localization/Language.h"

void NeedPeopleMessages::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("okButton", okButton)("titleText", titleText)("desText", desText);
    fields("peopleImage", peopleImage)("houseImage", houseImage)("houseSprite", houseSprite);
}

void NeedPeopleMessages::OnWake() {
    current.TakeLatest(this);
}

void NeedPeopleMessages::Show(bool max) {
    UIMainInterface* screen = UIMainInterface::MainInterface;
    // Nothing shows for a moment, so that players tap again.
    if (!screen || waiting.IsRunning()) return;
    WindowBase::Close<ShopWindow>();
    waiting = screen->WaitCloseWindows([this, max] { max ? InitMax() : InitWork(); }, 0.5f);
}

void NeedPeopleMessages::Init(bool max) {
    ShopWindow::Show(max ? EntityCategory::Administration : EntityCategory::House);
    // The shop stays open behind it.
    WindowSettings own = std::exchange(settings, WindowSettings::NoCloseallOnOpen);
    Open();
    settings = own;
    titleText->text = Language::Get(max ? "maxPeopleLocale" : "workPeopleLocale");
    desText->text = Language::Get(max ? "maxPeopleTextLocale" : "workPeopleTextLocale");
    using Sprites = ShopWindow::SpritesEnum;
    peopleImage->sprite = ShopWindow::GetPriceSprite(max ? Sprites::MaxPeople : Sprites::People);
    houseImage->sprite = houseSprite.at(max ? 0 : 1);
}

void NeedPeopleMessages::OnOpen() {
    closeButton->onClick.Add(this, &NeedPeopleMessages::CloseByButton);
    okButton->onClick.Add(this, &NeedPeopleMessages::CloseByButton);
    WindowBase::OnOpen();
}

void NeedPeopleMessages::OnClose() {
    closeButton->onClick.Clear();
    okButton->onClick.Clear();
    WindowBase::OnClose();
}
