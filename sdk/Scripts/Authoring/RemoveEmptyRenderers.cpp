/*
 * Destroys the sprite renderers without a sprite from its object down, but leaves the objects they
 * sat on.
 */
#include "sdk/Scripts/Authoring/RemoveEmptyRenderers.h"

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SpriteRenderer.h"

void RemoveEmptyRenderers::Apply() {
    for (SpriteRenderer* renderer : GetObject()->GetComponentsInChildren<SpriteRenderer>(true)) {
        if (renderer->sprite) continue;
        Log::Info("Removing empty renderer " + renderer->DisplayName());
        DestroyNow(renderer);
    }
}
