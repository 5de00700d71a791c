#pragma once

#include <memory>

#include "engine/base/Color.h"
#include "engine/content/DataAsset.h"
#include "engine/view/Painter.h"

class Texture;

// How pictures are coloured and laid over what is behind them; shared by all who use it.
class Material : public DataAsset {
public:
    Color color = Color::White();
    BlendMode blend = BlendMode::Alpha;
    bool greyscale = false;
    // For images of the interface: their own colour is added to the picture, so that black leaves it as it
    // is.
    bool colorBrightens = false;
    // Widgets and things in the world with it are drawn over the whole interface.
    bool drawnLate = false;

    // The material, or in place of none one that changes nothing.
    static const Material& OrPlain(const Material* material);

    void Fields(FieldVisitor& fields) override;

    // The picture as this material shows it.
    std::shared_ptr<Texture> Apply(const std::shared_ptr<Texture>& texture) const;
};
