#include "sdk/Examples/BannerRouter/QuitButton.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/GUI/WindowBase.h"

void QuitButton::Fields(FieldVisitor& fields) {
    Button::Fields(fields);
    fields("window", window);
}

void QuitButton::OnWake() {
    Button::OnWake();
    onClick.Add(this, [this] { window->GetComponent<WindowBase>()->Open(); });
}
