#include "sdk/Scripts/Localization/TextMeshLocale.h"

#include "engine/scene/SceneObject.h"
#include "engine/view/WorldText.h"

void TextMeshLocale::Write() {
    if (!_text) _text = GetObject()->GetComponentInChildren<WorldText>();
    if (_text) _text->text = LocalizedText();
}
