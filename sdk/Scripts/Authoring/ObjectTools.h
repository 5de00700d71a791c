#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/Authoring/ContentTool.h"

class Material;

// Lays each child on the first surface that it looks at.
class ProjectObjects : public ContentTool {
public:
    // The surfaces' layers: bit i stands for layer i.
    int Mask = -1;
    // -1 looks back.
    float Dir = 1;

    void Fields(FieldVisitor& fields) override;
    void Apply() override { Execute(); }
    void Execute();
};

// Takes away sprite renderers that show nothing.
class RemoveEmptyRenderers : public ContentTool {
public:
    void Apply() override;
};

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
