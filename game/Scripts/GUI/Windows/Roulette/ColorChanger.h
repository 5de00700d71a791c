#pragma once

#include <vector>

#include "engine/base/Color.h"
#include "engine/scene/Component.h"

class ClipPlayer;
class Image;

// A decoration that blinks in several colours and stirs now and then.
class ColorChanger : public Component {
public:
    std::vector<Color> Colors;
    // Seconds for each colour.
    int timer = 1;
    Ref<Image> image;
    Ref<ClipPlayer> animation;

    void Fields(FieldVisitor& fields) override;
    void Update() override;

private:
    float tm = 0;
    float tm2 = 0;
    std::size_t cno = 0;
};
