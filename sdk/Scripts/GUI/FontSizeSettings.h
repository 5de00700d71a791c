#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

class FieldVisitor;
class Label;

// The sizes in which each font may be used.
class FontSizeSettings : public Component {
public:
    struct Setting {
        std::string Font;
        std::vector<int> AllowedSizes;
        void Fields(FieldVisitor& fields);
    };

    std::vector<Setting> Settings;

    // The first that was enabled.
    static Ref<FontSizeSettings> Instance();

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    // None when the font may have any size.
    const Setting* GetSettings(std::string_view font) const;
    // Gives the label the nearest size that its font may have. It doesn't shrink to fit any more.
    void Normalize(Label& label) const;
};
