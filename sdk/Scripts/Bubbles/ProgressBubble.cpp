#include "sdk/Scripts/Bubbles/ProgressBubble.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"

void ProgressBubble::Fields(FieldVisitor& fields) {
    Bubble::Fields(fields);
    fields("progress", progress);
}

void ProgressBubble::Set(float value) {
    progress->fillAmount = value;
}

float ProgressBubble::curPorgress() const {
    return progress->fillAmount;
}
