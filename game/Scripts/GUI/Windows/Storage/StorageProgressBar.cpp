#include "game/Scripts/GUI/Windows/Storage/StorageProgressBar.h"

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/ProgressSlider.h"

void StorageProgressBar::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("count", count)("arrow", arrow)("min", min)("max", max);
}

void StorageProgressBar::SetProgress(float value) {
    mProgress = Maths::ClampToOne(value);
    arrow->SetLocalPosition({min + (max - min) * mProgress, arrow->LocalPosition().y, 0});
}

void StorageProgressBar::ShowCount(int current, int capacity) {
    if (count) count->text = std::to_string(current) + "/" + std::to_string(capacity);
}

void StorageProgressBar::calcProgress(int current, int capacity) {
    SetProgress(capacity > 0 ? float(current) / float(capacity) : 0);
    ShowCount(current, capacity);
}

Routine StorageProgressBar::CalcCorotuineProgress(int current, int capacity) {
    ShowCount(current, capacity);
    return ProgressSlider::Creep(mProgress, float(current), float(capacity),
                                 [this](float share) { SetProgress(share); });
}
