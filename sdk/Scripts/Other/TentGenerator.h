#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class EntityBase;
class ParticleEffect;
class SceneObject;
class Sprite;
class SpriteRenderer;

// The tent over a building site: made of flat pieces to fit the site, dropped when the site is placed,
// restless when the work is done, and thrown apart when the player opens it.
class TentGenerator : public Component {
public:
    // The entity on whose view the tent stands.
    class ITent {
    public:
        virtual ~ITent() = default;
        // Whether the site was placed or given up.
        Event<bool> OnConfirm;
        // The player opens the finished site.
        Event<> OnFinalClick;
        // Puts the finished building in the place of the site.
        virtual void Build() = 0;
    };
    // A piece with a way of its own to fly off.
    class ITentPart {
    public:
        virtual ~ITentPart() = default;
        virtual void PlayDestroy(TentGenerator* owner) = 0;
    };

    const Sprite* TentUp = nullptr;
    const Sprite* TentSideOverlay = nullptr;
    const Sprite* TentSide = nullptr;
    Ref<SceneObject> ShadowBox;
    float sideScale = 1;
    const Sprite* MiddlePeg = nullptr;
    const Sprite* SidePeg = nullptr;
    const Sprite* RibbonUp = nullptr;
    const Sprite* RibbonSide = nullptr;
    const Sprite* RibbonMain = nullptr;
    Ref<SceneObject> BalloonsPrfab;
    // The glow, one beam of light and the flash of the opening.
    Ref<SpriteRenderer> Shine;
    Ref<SpriteRenderer> ShinePart;
    Ref<SpriteRenderer> BoomEffect;
    Ref<ParticleEffect> DustEffect;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    // Cells along x and z, and the height.
    const Vector3& Size() const { return size; }
    // Whole cells, at least one each way. Makes the tent anew.
    void SetSize(float x, float y, float z);
    // Stands over all the ground of the building, with ribbons once it can be opened.
    void Cover(const EntityBase& building, bool isReady);
    // With its ribbons and balloons the tent waits to be opened.
    void SetRibbonVisible(bool isVisible);
    void Regenerate();
    void OnConfirm(bool confirmed);
    void AnimateOpen();

    // ---- What it is made of, while it stands ----
    const std::vector<Ref<SceneObject>>& Parts() const { return parts; }
    const std::vector<Ref<SpriteRenderer>>& RibbonParts() const { return ribbonParts; }
    bool IsResting() const { return waitAnimationFinished; }

private:
    SceneObject* MakePart(const Sprite* sprite, float a, float b);
    SceneObject* MakePart(SceneObject* object, float a, float b);
    void MakeSideRight(float a, float b, const Sprite* sprite, float width, float height);
    void MakeSideLeft(float a, float b, const Sprite* sprite, float width, float height);
    void MakeTop(const Sprite* sprite);
    SceneObject* MakeInsides();
    void MakeWalls();
    void MakePegs();
    void MakeRibbons();
    SceneObject* MakeRibbon(const Sprite* sprite, const Vector3& place, const Quaternion& turn,
                            const Vector3& scale, float towardsCamera);
    void MakeBalloons(float a, float b, float towardsCamera);
    void Flatten();

    Routine AnimateDrop();
    Routine AnimateRibbon();
    Routine AnimateIdle();
    void StopIdle();
    Routine Open();
    void MakeBeams();
    void RemoveBeams();
    void ThrowApart();
    Routine Flash();

    Vector3 size{1, 1, 1};
    // What flattens the tent along the view, and the body in it.
    Ref<SceneObject> Trans;
    Ref<SceneObject> Trans3D;
    Ref<SceneObject> Insides;
    std::vector<Ref<SceneObject>> parts;
    std::vector<Ref<SpriteRenderer>> ribbonParts;
    // Of the body, at rest.
    Vector3 bodyPlace;
    Ref<ITent> owner;
    // The idle loop is between two moves, or doesn't run.
    bool waitAnimationFinished = true;
    bool isOpening = false;
    std::vector<Ref<SpriteRenderer>> beams;
};
