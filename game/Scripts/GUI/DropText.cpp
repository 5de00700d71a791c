#include "game/Scripts/GUI/DropText.h"

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/interface/Label.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"

void DropText::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("dropText", dropText);
}

DropText* DropText::Instantiate(SceneObject* dropTextPrefab) {
    while (!dropTextPool.empty()) {
        Ref<DropText> text = dropTextPool.back();
        dropTextPool.pop_back();
        if (!text) continue;
        text->dropText->GetObject()->SetActive(true);
        return text;
    }
    return dropTextPrefab->Copy()->GetComponent<DropText>();
}

void DropText::Initialize(const std::string& text, SceneObject* go) {
    if (!go) return Destroy();
    dropText->text = text;
    anchor = go;
    randomOffset.x = Random::Range(-RANDOM_OFFSET, RANDOM_OFFSET);
    randomOffset.y = Random::Range(-RANDOM_OFFSET, RANDOM_OFFSET);
    if (anchor->GetComponent<RectangleNode>()) GetObject()->SetLocalPosition(randomOffset);
}

void DropText::UpdateLate() {
    const Camera* camera = Camera::Main();
    if (!anchor || !camera || anchor->GetComponent<RectangleNode>()) return;
    Vector3 point = camera->WorldToScreen(anchor->Position());
    GetObject()->SetPosition(Vector3(point.x, point.y) + randomOffset);
}

void DropText::Destroy() {
    anchor = nullptr;
    dropText->GetObject()->SetActive(false);
    dropTextPool.emplace_back(this);
}
