#pragma once

#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Localization/LanguageCode.h"

// The base of everything that must react to a change of language. Told while enabled, in the order of
// enabling.
class LanguageReciever : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

    virtual void ChangedLanguage(LanguageCode code) = 0;

    static void OnChangedLanguage(LanguageCode code);

private:
    inline static Static<std::vector<Ref<LanguageReciever>>> Existing;
};
