#pragma once

class SceneObject;

namespace Layout {

// Places everything below the object, now. Otherwise it happens once before each frame is drawn.
void Rebuild(SceneObject* object);

}  // namespace Layout
