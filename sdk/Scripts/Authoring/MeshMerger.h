#pragma once

#include "sdk/Scripts/Authoring/ContentTool.h"

// Makes one mesh of all those below its object, which are switched off.
class MeshMerger : public ContentTool {
public:
    void Apply() override;
};
