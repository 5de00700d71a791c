#include "sdk/Scripts/Tools/TempObject.h"

#include "engine/scene/SceneObject.h"

void TempObject::OnEnabled() {
    if (!GetObject()->GetParent()) DestroyNow(this);
}
