#include "sdk/Scripts/Localization/LanguageReciever.h"

std::vector<Ref<LanguageReciever>> LanguageReciever::Existing;

void LanguageReciever::OnEnabled() {
    Existing.emplace_back(this);
}

void LanguageReciever::OnDisabled() {
    std::erase_if(Existing, [this](const Ref<LanguageReciever>& other) { return !other || other == this; });
}

void LanguageReciever::OnChangedLanguage(LanguageCode code) {
    std::vector<Ref<LanguageReciever>> told = Existing;
    for (const Ref<LanguageReciever>& receiver : told) {
        if (receiver && receiver->IsRunning()) receiver->ChangedLanguage(code);
    }
}

void LanguageReciever::InitStatics() {
    Existing.clear();
}
