#pragma once

#include "sdk/Scripts/Authoring/ContentTool.h"

class MeshRenderer;

// Splits all meshes from its object down into one object for each of their parts.
class MeshDivider : public ContentTool {
public:
    void Apply() override;
    static void Divide(MeshRenderer* filter);
};
