/*
 * Walks the labels from its object down, sets their font if one is given, then picks each material
 * by font name from the list.
 */
#include "sdk/Scripts/Authoring/SetMaterialText.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"

void SetMaterialText::FontToMaterial::Fields(FieldVisitor& fields) {
    fields("Font", Font)("Material", Material);
}

void SetMaterialText::Fields(FieldVisitor& fields) {
    ContentTool::Fields(fields);
    fields("DefaultMaterial", DefaultMaterial)("SetAllFontsTo", SetAllFontsTo)("Materials", Materials);
}

void SetMaterialText::DoApply() {
    for (Label* text : GetObject()->GetComponentsInChildren<Label>(true)) {
        if (!SetAllFontsTo.empty()) text->font = SetAllFontsTo;
        // Takes the first entry with exactly this name, so of two for one font the later has no
        // effect.
        auto found = std::ranges::find(Materials, text->FontName(), &FontToMaterial::Font);
        text->material = found == Materials.end() ? DefaultMaterial : found->Material;
    }
}
