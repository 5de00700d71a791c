#include "game/Models/Port/HeadingPicture.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Scripts/Town/Vehicles/Vehicle.h"

void HeadingPicture::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("pictures", pictures);
}

void HeadingPicture::OnWake() {
    picture = GetComponent<SpriteRenderer>();
    vehicle = GetObject()->GetComponentInParent<Vehicle>()->GetObject();
}

void HeadingPicture::UpdateLate() {
    int count = int(pictures.size());
    int step = RoundEven(vehicle->Rotation().EulerAngles().y * float(count) / 360);
    picture->sprite = pictures[std::size_t((step % count + count) % count)];
}
