#include "sdk/Scripts/GUI/FontSizeSettings.h"

#include <cmath>
#include <limits>

#include "engine/base/Fields.h"
#include "engine/base/Static.h"
#include "engine/interface/Label.h"

namespace {
::Instance<FontSizeSettings> instance;
}

Ref<FontSizeSettings> FontSizeSettings::Instance() {
    return instance;
}

void FontSizeSettings::Setting::Fields(FieldVisitor& fields) {
    fields("Font", Font)("AllowedSizes", AllowedSizes);
}

void FontSizeSettings::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Settings", Settings);
}

void FontSizeSettings::OnEnabled() {
    instance.TakeIfNone(this);
}

void FontSizeSettings::OnDisabled() {
    if (instance.Get() == this) instance.TakeLatest(nullptr);
}

const FontSizeSettings::Setting* FontSizeSettings::GetSettings(std::string_view font) const {
    for (const Setting& setting : Settings) {
        if (setting.Font == font) return &setting;
    }
    return nullptr;
}

void FontSizeSettings::Normalize(Label& label) const {
    const Setting* setting = GetSettings(label.FontName());
    if (!setting) return;
    float size = label.fontSize;
    float best = std::numeric_limits<float>::max();
    for (int allowed : setting->AllowedSizes) {
        float distance = std::abs(float(allowed) - size);
        if (distance >= best) continue;
        best = distance;
        label.fontSize = float(allowed);
    }
    label.smallestSize = 0;
}
