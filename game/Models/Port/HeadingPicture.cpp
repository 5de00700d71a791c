#include "game/Models/Port/HeadingPicture.h"

#include "engine/base/Numbers.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"

void HeadingPicture::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("pictures", pictures)("turned", turned);
}

void HeadingPicture::UpdateLate() {
    if (!picture) picture = GetComponent<SpriteRenderer>();
    int count = int(pictures.size());
    int step = RoundEven(turned->Rotation().EulerAngles().y * float(count) / 360);
    picture->sprite = pictures[std::size_t((step % count + count) % count)];
}
