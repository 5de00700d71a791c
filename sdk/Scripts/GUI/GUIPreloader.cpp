#include "sdk/Scripts/GUI/GUIPreloader.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"

void GUIPreloader::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("image", image);
}

// The picture keeps its proportions and covers everything, so it may reach over two edges.
void GUIPreloader::Show() {
    GetObject()->SetActive(true);
    if (!image || !image->sprite) return;
    Vector2 picture = image->sprite->Size(), area = RectangleNode::Of(image->GetObject())->Size();
    float share = area.x * picture.y / picture.x / area.y;
    image->GetObject()->SetLocalScale(share < 1 ? Vector3(1 / share, 1, 1) : Vector3(1, share, 1));
}

void GUIPreloader::Hide() {
    GetObject()->SetActive(false);
}
