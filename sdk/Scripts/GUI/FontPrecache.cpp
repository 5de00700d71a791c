#include "sdk/Scripts/GUI/FontPrecache.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"

const std::string_view FontPrecache::kPrecacheFontGlyphsString =
    "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ"
    "абвгдеёжзийклмнопрстуфхцчшщъыьэюяАБВГДЕЁЖЗИЙКЛМНОПРСТУФХЦЧШЩЪЫЬЭЮЯ"
    "0123456789!@#$%^&*()-_+=~`[]{}|\\:;\"'<>,.?/ ";

bool FontPrecache::CacheFont::IsOf(const Label& label) const {
    return theFont == label.FontName() && size == label.fontSize && style == label.style;
}

void FontPrecache::CacheFont::Fields(FieldVisitor& fields) {
    fields("theFont", theFont)("size", size)("style", style)("References", References);
}

void FontPrecache::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("fontsUsed", fontsUsed);
}

void FontPrecache::OnWake() {
    if (fontsUsed.empty()) Reset();
}

void FontPrecache::Start() {
    StartRoutine(this, PrecacheFonts());
}

void FontPrecache::Reset() {
    fontsUsed.clear();
    for (Label* label : GetObject()->GetComponentsInChildren<Label>(true)) {
        auto used = std::find_if(fontsUsed.begin(), fontsUsed.end(),
                                 [label](const CacheFont& font) { return font.IsOf(*label); });
        if (used == fontsUsed.end()) {
            fontsUsed.push_back({label->FontName(), label->fontSize, label->style, {}});
            used = std::prev(fontsUsed.end());
        }
        used->References.emplace_back(label);
    }
    std::stable_sort(fontsUsed.begin(), fontsUsed.end(), [](const CacheFont& left, const CacheFont& right) {
        return Comparison(left, right) < 0;
    });
}

int FontPrecache::Comparison(const CacheFont& left, const CacheFont& right) {
    if (left.theFont != right.theFont) return left.theFont < right.theFont ? -1 : 1;
    if (left.style != right.style) return int(left.style) - int(right.style);
    return (left.size > right.size) - (left.size < right.size);
}

Routine FontPrecache::PrecacheFonts() {
    for (std::size_t i = 0; i < fontsUsed.size(); ++i) {
        const CacheFont& used = fontsUsed[i];
        StartRoutine(this,
                     PrecacheFontGlyphs(used.theFont, used.size, used.style, kPrecacheFontGlyphsString));
        co_await Seconds(1);
    }
}

Routine FontPrecache::PrecacheFontGlyphs(std::string font, float fontSize, FontStyle style,
                                         std::string_view glyphs) {
    std::shared_ptr<Font> drawn = Font::Load(font);
    const Canvas* canvas = Canvas::Of(GetObject());
    float pixels = fontSize * (canvas ? canvas->Scale() : 1);
    for (std::size_t position = 0; position < glyphs.size();) {
        char32_t character = Text::NextCharacter(glyphs, position);
        // Letters stand at quarters of a pixel.
        for (float shift : {0.0f, 0.25f, 0.5f, 0.75f}) drawn->Draw(character, pixels, style, 0, shift);
        co_await NextFrame();
    }
}
