/*
 * Holds three tools that go over the objects below their own: one moves the children onto
 * surfaces, one destroys sprite renderers without a sprite, and one sets the fonts and materials
 * of labels. They share no state.
 */
#include "sdk/Scripts/Authoring/ObjectTools.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/world/MeshSurfaces.h"

// ---- ProjectObjects ----

void ProjectObjects::Fields(FieldVisitor& fields) {
    ContentTool::Fields(fields);
    fields("Mask", Mask)("Dir", Dir);
}

void ProjectObjects::Execute() {
    for (const Ref<SceneObject>& child : GetObject()->Children()) {
        Vector3 place = child->Position();
        Vector3 direction = child->Rotation() * Vector3::Forward() * Dir;
        // Out of its own way.
        child->SetPosition(place - direction * 5000);
        child->SetPosition(MeshSurfaces(Mask).Hit(Ray(place, direction), 10000).value_or(place));
    }
}

// ---- RemoveEmptyRenderers ----

void RemoveEmptyRenderers::Apply() {
    for (SpriteRenderer* renderer : GetObject()->GetComponentsInChildren<SpriteRenderer>(true)) {
        if (renderer->sprite) continue;
        // Logged first, because the name can't be asked for once the renderer is destroyed.
        Log::Info("Removing empty renderer " + renderer->DisplayName());
        DestroyNow(renderer);
    }
}

// ---- SetMaterialText ----

void SetMaterialText::FontToMaterial::Fields(FieldVisitor& fields) {
    fields("Font", Font)("Material", Material);
}

void SetMaterialText::Fields(FieldVisitor& fields) {
    ContentTool::Fields(fields);
    fields("DefaultMaterial", DefaultMaterial)("SetAllFontsTo", SetAllFontsTo)("Materials", Materials);
}

void SetMaterialText::DoApply() {
    for (Label* text : GetObject()->GetComponentsInChildren<Label>(true)) {
        // Comes before the lookup, so that the material is chosen for the new font and not for the
        // old one.
        if (!SetAllFontsTo.empty()) text->font = SetAllFontsTo;
        auto found = std::ranges::find(Materials, text->FontName(), &FontToMaterial::Font);
        // The first entry wins if a font is listed twice. Without a DefaultMaterial, a label whose
        // font isn't listed ends up with none.
        text->material = found == Materials.end() ? DefaultMaterial : found->Material;
    }
}
