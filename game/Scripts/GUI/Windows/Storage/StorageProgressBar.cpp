#include "game/Scripts/GUI/Windows/Storage/StorageProgressBar.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"

namespace {

float ShareOf(int current, int capacity) {
    return capacity > 0 ? std::max(float(current) / float(capacity), 0.0f) : 0;
}

}  // namespace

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
    SetProgress(ShareOf(current, capacity));
    ShowCount(current, capacity);
}

Routine StorageProgressBar::CalcCorotuineProgress(int current, int capacity) {
    ShowCount(current, capacity);
    if (capacity <= 0) co_return;
    float target = std::min(ShareOf(current, capacity), 1.0f), step = 1 / (float(capacity) * 10);
    if (mProgress > target) {
        while (mProgress >= target && mProgress > 0) {
            SetProgress(mProgress - step);
            co_await Seconds(0.01f);
        }
    } else {
        while (mProgress < target) {
            SetProgress(mProgress + step);
            co_await Seconds(0.01f);
        }
    }
}
