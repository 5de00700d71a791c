#pragma once

#include "engine/scene/Component.h"

class Image;

// A picture over the whole screen while something loads.
class GUIPreloader : public Component {
public:
    Ref<Image> image;

    void Fields(FieldVisitor& fields) override;
    void Show();
    void Hide();
};
