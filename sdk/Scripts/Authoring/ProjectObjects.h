#pragma once

#include "sdk/Scripts/Authoring/ContentTool.h"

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
