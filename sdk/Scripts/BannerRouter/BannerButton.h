#pragma once

#include "engine/interface/PointerEvents.h"
#include "engine/scene/Component.h"

class Image;
class Label;
class LoadedFile;

// A banner that leads to its game.
class BannerButton : public Component, public IPointerClick {
public:
    Ref<LoadedFile> myFile;
    // Looked for on this object and below when they aren't set.
    Ref<Image> img;
    Ref<Label> text;

    void Fields(FieldVisitor& fields) override;
    void init(LoadedFile* file);
    // The picture may be large, and is read anew when the window opens again.
    void OnDisabled() override;
    void OnPointerClick(PointerEvent& event) override;
};
