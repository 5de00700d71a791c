#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/Authoring/ContentTool.h"

class Material;

// Gives all texts from its object down one font, and each the material that belongs to its font.
class SetMaterialText : public ContentTool {
public:
    struct FontToMaterial {
        std::string Font;
        Ref<::Material> Material;

        void Fields(FieldVisitor& fields);
    };

    // Of fonts that aren't listed.
    Ref<Material> DefaultMaterial;
    // Empty leaves each its own.
    std::string SetAllFontsTo;
    std::vector<FontToMaterial> Materials;

    void Fields(FieldVisitor& fields) override;
    void Apply() override { DoApply(); }
    void DoApply();
};
