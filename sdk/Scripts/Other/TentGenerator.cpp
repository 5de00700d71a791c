#include "sdk/Scripts/Other/TentGenerator.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/Scene.h"
#include "engine/view/Camera.h"
#include "engine/view/Material.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Drawing/Billboard.h"
#include "sdk/Scripts/Drawing/Materials.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"

// How the tent is made. TentAnimations.cpp has how it moves.

namespace {

// Along the view, so that the tent doesn't reach into its neighbours.
constexpr float flatness = 0.35f;

// At least one; a tent without height has infinitely many, which count as none.
int StripCount(float length, float height) {
    double byHeight = height == 0 ? 0 : RoundEven(length / height);
    return std::max(1, int(std::min(std::floor(length / 2.0), byHeight)));
}

void MoveTowardsCamera(SceneObject* object, float distance) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    Vector3 ahead = camera->GetObject()->Rotation() * Vector3::Forward();
    object->SetPosition(object->Position() - ahead * distance);
}

void FaceCamera(SceneObject* object, bool isMirrored = false) {
    Billboard::ApplyBillboardRotation(object, nullptr, isMirrored, isMirrored, true);
}

}  // namespace

void TentGenerator::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("TentUp", TentUp)("TentSideOverlay", TentSideOverlay)("TentSide", TentSide);
    fields("ShadowBox", ShadowBox)("sideScale", sideScale);
    fields("MiddlePeg", MiddlePeg)("SidePeg", SidePeg);
    fields("RibbonUp", RibbonUp)("RibbonSide", RibbonSide)("RibbonMain", RibbonMain);
    fields("BalloonsPrfab", BalloonsPrfab)("Shine", Shine)("ShinePart", ShinePart);
    fields("BoomEffect", BoomEffect)("DustEffect", DustEffect);
}

void TentGenerator::OnEnabled() {
    auto view = GetComponent<EntityView>();
    owner = view ? dynamic_cast<ITent*>(view->Entity.Get()) : nullptr;
    if (!owner) return;
    owner->OnConfirm.Add(this, &TentGenerator::OnConfirm);
    owner->OnFinalClick.Add(this, &TentGenerator::AnimateOpen);
}

void TentGenerator::OnDisabled() {
    // All routines end with the object. The player can still open the tent later.
    StopIdle();
    RemoveBeams();
    isOpening = false;
    if (!owner) return;
    owner->OnConfirm.Remove(this, &TentGenerator::OnConfirm);
    owner->OnFinalClick.Remove(this, &TentGenerator::AnimateOpen);
}

void TentGenerator::SetSize(float x, float y, float z) {
    size = {std::max(1.0f, std::ceil(x)), y, std::max(1.0f, std::ceil(z))};
    Regenerate();
}

void TentGenerator::Cover(const EntityBase& building, bool isReady) {
    auto* settings = building.PlacedData()->GetSettings<ComponentMapObjectSettings>();
    if (!settings) return;
    bool isFlipped = building.GetData<ComponentMapObjectData>()->IsFlipped();
    Vector3 ground = Extensions::FlipXZ(settings->WorldSize(), isFlipped);
    SetSize(ground.x, ground.y, ground.z);
    SetRibbonVisible(isReady);
}

void TentGenerator::Regenerate() {
    // It is used again.
    if (Shine) Shine->GetObject()->SetParent(nullptr, Keep::Local);
    if (Trans) DestroyNow(Trans);
    Trans3D = Trans = Scenes::Active()->AddObject("holder");
    parts.clear();
    ribbonParts.clear();
    Insides = MakeInsides();
    MakeWalls();
    MakeTop(TentUp);
    // The corner of the body's own space is now the one that the camera sees.
    Trans->SetRotation(Quaternion::Euler(0, 180, 0));
    Trans->SetPosition(GetObject()->Position() + Vector3(size.x / 2, 0, size.z / 2));
    MakePegs();
    MakeRibbons();
    Flatten();
    SetRibbonVisible(false);
}

void TentGenerator::Flatten() {
    if (Shine) Shine->GetObject()->SetParent(Trans3D, Keep::Local);
    auto* board = Create<SceneObject>("BBoard");
    auto* billboard = board->AddComponent<Billboard>();
    board->SetParent(GetObject(), Keep::Local);
    billboard->Rotate(nullptr);
    Trans3D->SetParent(board);
    board->SetLocalScale({1, 1, flatness});
    Trans = board;
    bodyPlace = Trans3D->LocalPosition();
    if (Shine) Shine->GetObject()->SetPosition(board->Position());
}

// ---- Pieces. Their places are those of the body: y is up, x and z run along the footprint ----

SceneObject* TentGenerator::MakePart(const Sprite* sprite, float a, float b) {
    auto* part = Create<SceneObject>("part");
    auto* renderer = part->AddComponent<SpriteRenderer>();
    renderer->sprite = sprite;
    renderer->material = Materials::Get(MaterialType::Sprite);
    return MakePart(part, a, b);
}

SceneObject* TentGenerator::MakePart(SceneObject* object, float a, float b) {
    object->SetParent(Trans, Keep::Local);
    object->SetLocalPosition({a, 0, b});
    parts.emplace_back(object);
    return object;
}

void TentGenerator::MakeSideRight(float a, float b, const Sprite* sprite, float width, float height) {
    SceneObject* part = MakePart(sprite, a + width / 2, b);
    part->SetLocalPosition({a + width / 2, size.y, b});
    part->SetLocalRotation(Quaternion::Euler(0, 180, 0));
    part->SetLocalScale({sideScale * width, height, sideScale * width});
}

void TentGenerator::MakeSideLeft(float a, float b, const Sprite* sprite, float width, float height) {
    SceneObject* part = MakePart(sprite, a, b + width / 2);
    part->SetLocalPosition({a, size.y, b + width / 2});
    part->SetLocalRotation(Quaternion::Euler(0, 90, 0));
    part->SetLocalScale({sideScale * width, height, sideScale * width});
}

void TentGenerator::MakeWalls() {
    int countX = StripCount(size.x, size.y), countZ = StripCount(size.z, size.y);
    float widthX = size.x / float(countX), widthZ = size.z / float(countZ);
    float widest = std::max(widthX, widthZ);
    for (int i = 0; i < countX; ++i) {
        MakeSideRight(widthX * float(i), 0, TentSide, widthX, size.y);
        MakeSideRight(widthX * float(i), 0, TentSideOverlay, widthX, widest);
    }
    for (int i = 0; i < countZ; ++i) {
        MakeSideLeft(0, widthZ * float(i), TentSide, widthZ, size.y);
        MakeSideLeft(0, widthZ * float(i), TentSideOverlay, widthZ, widest);
    }
}

void TentGenerator::MakeTop(const Sprite* sprite) {
    SceneObject* part = MakePart(sprite, size.x / 2, size.z / 2);
    part->SetLocalPosition({size.x / 2, size.y, size.z / 2});
    part->SetLocalRotation(Quaternion::Euler(90, 0, 0));
    part->SetLocalScale({size.x, size.z, 1});
}

SceneObject* TentGenerator::MakeInsides() {
    if (!ShadowBox) return nullptr;
    SceneObject* box = ShadowBox->Copy();
    box->SetParent(Trans, Keep::Local);
    box->SetLocalPosition(size * 0.52f);
    box->SetLocalScale(size * 0.95f - Vector3(0.1f, 0.25f, 0.1f));
    return box;
}

void TentGenerator::MakePegs() {
    FaceCamera(MakePart(MiddlePeg, -0.1f, -0.1f));
    FaceCamera(MakePart(SidePeg, size.x + 0.1f, -0.1f));
    FaceCamera(MakePart(SidePeg, -0.1f, size.z + 0.1f), true);
}

SceneObject* TentGenerator::MakeRibbon(const Sprite* sprite, const Vector3& place, const Quaternion& turn,
                                       const Vector3& scale, float towardsCamera) {
    SceneObject* part = MakePart(sprite, place.x, place.z);
    part->SetLocalPosition(place);
    part->SetLocalRotation(turn);
    part->SetLocalScale(scale);
    MoveTowardsCamera(part, towardsCamera);
    ribbonParts.emplace_back(part->GetComponent<SpriteRenderer>());
    return part;
}

void TentGenerator::MakeRibbons() {
    auto [x, y, z] = size;
    float half = std::max({x, y, z}) / 2;
    MakeRibbon(RibbonSide, {x / 2, 0, 0}, {}, {1, y + 0.1f, 1}, 0.8f * half);
    MakeRibbon(RibbonSide, {0, 0, z / 2}, Quaternion::Euler(0, -90, 0), {1, y + 0.1f, 1}, 0.8f * half);
    MakeRibbon(RibbonUp, {x / 2, y + 0.1f, z}, Quaternion::Euler(90, 180, 0), {-1, z / 2, 1}, half);
    MakeRibbon(RibbonUp, {x, y + 0.1f, z / 2}, Quaternion::Euler(-90, 90, 0), {-1, x / 2, 1}, half);
    MakeRibbon(RibbonMain, {x / 2, y + 0.15f, z / 2}, {}, {1, 1, 1}, 1.2f * half)->AddComponent<Billboard>();
    MakeBalloons(x / 2, -0.45f, 1.2f * half);
    MakeBalloons(-0.45f, z / 2, 1.2f * half);
}

void TentGenerator::MakeBalloons(float a, float b, float towardsCamera) {
    if (!BalloonsPrfab) return;
    SceneObject* bunch = MakePart(BalloonsPrfab->Copy(), a, b);
    FaceCamera(bunch);
    MoveTowardsCamera(bunch, towardsCamera);
    bunch->SetLocalScale({1, 1, 1});
    for (SpriteRenderer* renderer : bunch->GetComponentsInChildren<SpriteRenderer>(true)) {
        ribbonParts.emplace_back(renderer);
    }
}
