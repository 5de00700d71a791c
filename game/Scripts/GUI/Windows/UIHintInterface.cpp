#include "game/Scripts/GUI/Windows/UIHintInterface.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/interface/Label.h"
#include "game/Scripts/CityBillboard/CityBillboard.h"
#include "game/Scripts/GUI/SpriteToggle.h"
#include "game/Tovrana/Population.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/User/Player.h"

void UIHintInterface::Fields(FieldVisitor& fields) {
    HintBase::Fields(fields);
    fields("currentCountText", currentCountText)("maxCountText", maxCountText);
    fields("attentionText", attentionText)("attentionImage", attentionImage);
}

void UIHintInterface::OnWake() {
    HintBase::OnWake();
    instance.TakeLatest(this);
}

void UIHintInterface::OnOpen() {
    HintBase::OnOpen();
    if (!Player::Current()) {
        Log::Error("Player.Current");
        return Close();
    }
    Init();
    SetPosition();
}

void UIHintInterface::Init() {
    bool hasName = CityBillboard::instance();
    titleText->SetEnabled(hasName);
    if (hasName) titleText->text = CityBillboard::CityName();

    const Population& people = *Player::Current()->Population;
    // Whoever will live in what is being built has a place already.
    int count = people.population() + Population::IncompletePopulationInfo().Value;
    currentCountText->text = std::to_string(count);
    maxCountText->text = std::to_string(people.Limit());
    bool isFull = count >= people.Limit();
    attentionImage->SetActive(isFull);
    attentionText->text = Language::Get(isFull ? "attention_text_people" : "default_text_people");
}
