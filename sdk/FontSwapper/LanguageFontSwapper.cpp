#include "sdk/FontSwapper/LanguageFontSwapper.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/interface/Label.h"
#include "sdk/FontSwapper/LanguageFontSwapperSettings.h"
#include "sdk/Scripts/Localization/Language.h"

void LanguageFontSwapper::OrignalState::DoRevert() const {
    if (!Target) return;
    Target->font = Font;
    Target->fontSize = size;
}

void LanguageFontSwapper::OrignalState::Fields(FieldVisitor& fields) {
    fields("Target", Target)("Font", Font)("size", size);
}

void LanguageFontSwapper::Fields(FieldVisitor& fields) {
    LanguageReciever::Fields(fields);
    fields("possibleTargets", possibleTargets)("isSwapped", isSwapped)("RevertInfo", RevertInfo);
}

void LanguageFontSwapper::OnWake() {
    Revert();
    RevertInfo.clear();
}

void LanguageFontSwapper::OnEnabled() {
    LanguageReciever::OnEnabled();
    ChangedLanguage(Language::CurrentLanguage());
}

void LanguageFontSwapper::Revert() {
    if (isSwapped) {
        for (const OrignalState& state : RevertInfo) state.DoRevert();
    }
    isSwapped = false;
}

void LanguageFontSwapper::ChangedLanguage(LanguageCode code) {
    Revert();
    const auto* info = LanguageFontSwapperSettings::GetInfo(code);
    if (!info) return;
    isSwapped = true;
    if (RevertInfo.size() < possibleTargets.size()) {
        RevertInfo.clear();
        for (const Ref<Label>& label : possibleTargets) {
            RevertInfo.push_back(label ? OrignalState{label, label->font, label->fontSize} : OrignalState());
        }
    }
    for (const Ref<Label>& label : possibleTargets) {
        if (!label) continue;
        auto swap = std::find_if(info->Swaps.rbegin(), info->Swaps.rend(),
                                 [&](const auto& one) { return one.Source == label->FontName(); });
        if (swap == info->Swaps.rend()) continue;
        label->font = swap->Target;
        if (swap->fontResize > 0) label->fontSize = float(Truncate(label->fontSize * swap->fontResize));
    }
}
