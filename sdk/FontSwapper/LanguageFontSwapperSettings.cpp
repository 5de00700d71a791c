#include "sdk/FontSwapper/LanguageFontSwapperSettings.h"

#include "engine/base/Fields.h"
#include "engine/base/Static.h"
#include "engine/scene/Scene.h"

namespace {
::Instance<LanguageFontSwapperSettings> instance;
}

void LanguageFontSwapperSettings::SwapTarget::Fields(FieldVisitor& fields) {
    fields("Source", Source)("Target", Target)("fontResize", fontResize);
}

void LanguageFontSwapperSettings::SwapInfo::Fields(FieldVisitor& fields) {
    fields("Code", Code)("Swaps", Swaps);
}

void LanguageFontSwapperSettings::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("swappers", swappers);
}

void LanguageFontSwapperSettings::OnEnabled() {
    instance.TakeLatest(this);
    Scenes::KeepForever(GetObject());
}

const LanguageFontSwapperSettings::SwapInfo* LanguageFontSwapperSettings::GetInfo(LanguageCode code) {
    if (!instance) return nullptr;
    for (const SwapInfo& info : instance->swappers) {
        if (info.Code == code) return &info;
    }
    return nullptr;
}
