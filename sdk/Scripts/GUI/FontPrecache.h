#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/view/Font.h"

class FieldVisitor;
class Label;

// Draws the letters of the fonts below it ahead of their first use, a letter a frame.
class FontPrecache : public Component {
public:
    static const std::string_view kPrecacheFontGlyphsString;

    struct CacheFont {
        std::string theFont;
        float size = 0;
        FontStyle style = FontStyle::Normal;
        // The labels that use it.
        std::vector<Ref<Label>> References;

        bool IsOf(const Label& label) const;
        void Fields(FieldVisitor& fields);
    };

    // Without authored ones, those of the labels below when it wakes.
    std::vector<CacheFont> fontsUsed;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;

    void Reset();
    // Below 0 when the left one comes first.
    static int Comparison(const CacheFont& left, const CacheFont& right);

private:
    Routine PrecacheFonts();
    Routine PrecacheFontGlyphs(std::string font, float fontSize, FontStyle style, std::string_view glyphs);
};
