#include "sdk/Scripts/BannerRouter/BannerButton.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/BannerRouter/BannerRouter.h"

void BannerButton::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("img", img)("text", text);
}

void BannerButton::init(LoadedFile* file) {
    myFile = file;
    if (!img) img = GetObject()->GetComponentInChildren<Image>(true);
    if (!text) text = GetObject()->GetComponentInChildren<Label>(true);
    if (img) img->texture = file->asTexture();
    if (text) text->text = file->GetValue(FileParam::DESCR);
}

void BannerButton::OnDisabled() {
    if (img) img->texture = nullptr;
}

void BannerButton::OnPointerClick(PointerEvent&) {
    BannerRouter::ClickBanner(myFile);
}
