#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/Localization/LanguageReciever.h"

class FieldVisitor;
class Label;

// Gives labels the fonts of the chosen language, and their own ones back.
class LanguageFontSwapper : public LanguageReciever {
public:
    struct OrignalState {
        Ref<Label> Target;
        std::string Font;
        float size = 0;

        void DoRevert() const;
        void Fields(FieldVisitor& fields);
    };

    std::vector<Ref<Label>> possibleTargets;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void ChangedLanguage(LanguageCode code) override;

private:
    void Revert();

    // Authored fields both, so that a copy made while fonts are swapped can undo it.
    bool isSwapped = false;
    std::vector<OrignalState> RevertInfo;
};
