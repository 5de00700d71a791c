#include "sdk/Scripts/Localization/LanguageReciever.h"

void LanguageReciever::OnEnabled() {
    Existing.emplace_back(this);
}

void LanguageReciever::OnDisabled() {
    std::erase(Existing, this);
}

void LanguageReciever::OnChangedLanguage(LanguageCode code) {
    std::vector<Ref<LanguageReciever>> told = Existing;
    for (const Ref<LanguageReciever>& receiver : told) {
        if (receiver && receiver->IsRunning()) receiver->ChangedLanguage(code);
    }
}
