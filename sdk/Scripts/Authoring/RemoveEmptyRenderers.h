#pragma once

#include "sdk/Scripts/Authoring/ContentTool.h"

// Takes away sprite renderers that show nothing.
class RemoveEmptyRenderers : public ContentTool {
public:
    void Apply() override;
};
