#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "sdk/Scripts/Localization/LanguageCode.h"

class FieldVisitor;

// Which fonts take the place of others in which language, for the whole game.
class LanguageFontSwapperSettings : public Component {
public:
    struct SwapTarget {
        std::string Source;
        std::string Target;
        // Above 0 it multiplies the size of the text.
        float fontResize = -1;
        void Fields(FieldVisitor& fields);
    };
    struct SwapInfo {
        LanguageCode Code = LanguageCode::N;
        std::vector<SwapTarget> Swaps;
        void Fields(FieldVisitor& fields);
    };

    std::vector<SwapInfo> swappers;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;

    // None when the language keeps all fonts.
    static const SwapInfo* GetInfo(LanguageCode code);
};
