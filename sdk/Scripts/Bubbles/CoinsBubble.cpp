#include "sdk/Scripts/Bubbles/CoinsBubble.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"

void CoinsBubble::Fields(FieldVisitor& fields) {
    BubbleButton::Fields(fields);
    fields("animator", animator);
}

void CoinsBubble::ShowShine() {
    if (_shine) {
        _shine->SetActive(true);
    } else {
        _shine = Bubbles::AttachShine(GetObject(), {});
    }
}
