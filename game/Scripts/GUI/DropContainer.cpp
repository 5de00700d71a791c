#include "game/Scripts/GUI/DropContainer.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/device/Audio.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/Scene.h"
#include "engine/view/Camera.h"
#include "engine/view/Material.h"
#include "engine/view/ParticleRenderer.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Scripts/GUI/HUD.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "game/Scripts/GUI/Windows/ItemDropInterface.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Drawing/Billboard.h"
#include "sdk/Scripts/Drawing/Materials.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr float planeDistance = 100;

bool IsWidget(const SceneObject* object) {
    return object && object->GetComponent<RectangleNode>();
}

// Large gains come in fewer, larger pieces.
struct Parts {
    int count;
    int size;
    float scale;

    explicit Parts(int amount) {
        bool isLarge = amount >= 30;
        count = isLarge ? std::clamp(RoundEven(float(amount) / 15), 1, 6) : std::min(amount, 4);
        size = amount / count;
        scale = amount == 1 ? 1 : Maths::Clamp(float(size) / 15, 0.7f, 1.5f);
    }
};

DisplayType EffectFor(const ItemData& item, DisplayType wanted, bool isFirst) {
    bool isUnique = item.Category == ItemCategory::Unique;
    if (wanted == DisplayType::Normal) {
        const auto* settings = ItemDatabase::instance()->GetSettings(item.Category);
        if (settings) wanted = settings->DropEffect;
        if (wanted == DisplayType::Normal && !isFirst && isUnique) wanted = DisplayType::DoNotShow;
    }
    if (wanted == DisplayType::Popup && !isUnique &&
        GameCamera::IsRestricted(GameCamera::Restrictions::Clicks))
        return DisplayType::Normal;
    return wanted;
}

}  // namespace

// ---- Points ----

Vector3 DropContainer::GetScreenPoint(const SceneObject* object) {
    if (!object) return Vector3(Pointer::Position());
    if (IsWidget(object)) return Vector3(object->GetComponent<RectangleNode>()->Frame().origin);
    auto camera = GameCamera::CameraActive();
    if (!camera) return {};
    Vector3 point = camera->WorldToScreen(object->Position());
    return {point.x, point.y, 0};
}

Vector3 DropContainer::GetCameraPoint(const Vector3& screenPoint) {
    auto camera = GameCamera::CameraActive();
    if (!camera) return {};
    Ray ray = camera->ScreenRay({screenPoint.x, screenPoint.y});
    return ray.origin + ray.direction * planeDistance;
}

Vector3 DropContainer::GetPoint(const SceneObject* object) {
    if (IsWidget(object)) return GetCameraPoint(object);
    return GetWorldPoint(object);
}

Vector3 DropContainer::GetWorldPoint(const SceneObject* object) {
    if (object && !IsWidget(object)) return object->Position();
    auto camera = GameCamera::instance();
    if (!camera) return {};
    Vector3 point = GetScreenPoint(object);
    return camera->ScreenPointToNavCoord({point.x, point.y}, GameCamera::CameraActive());
}

// ---- Changes ----

void DropContainer::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("DropItemPrefab", DropItemPrefab);
}

void DropContainer::OnWake() {
    current.TakeLatest(this);
    Player::Current()->Items->ItemUpdatedEventEnd.Add(this, &DropContainer::OnItemUpdate);
    Player::OnActiveChanged.Add(this, &DropContainer::PlayerOnOnActiveChanged);
}

void DropContainer::PlayerOnOnActiveChanged(Player*) {
    time = Time::Now();
}

bool DropContainer::Check() const {
    return Time::Now() - time < 2;
}

void DropContainer::OnItemUpdate(int id, int count, SceneObject* object, DisplayType type, bool isFirst) {
    if (count == 0) return;
    // Nothing flies, but the counter shows what there is.
    if (type == DisplayType::Hidden) {
        if (auto hud = HUD::instance()) hud->Refresh(id);
        return;
    }
    if (count < 0) return Use(id, -count, object);
    const ItemData* item = ItemDatabase::instance()->Item(id);
    if (!item) return;
    type = EffectFor(*item, type, isFirst);
    if (type == DisplayType::Hidden) return;
    if (type == DisplayType::Drop) return DropOnMap(*item, count, object);
    auto* popup = type == DisplayType::Popup ? GUIManager::GetWindow<ItemDropInterface>() : nullptr;
    popup ? popup->Show(id, count) : Drop(id, count, object);
}

void DropContainer::Use(int id, int count, SceneObject* object) {
    if (auto hud = HUD::instance()) hud->SetupResourceParticles(id, GetPoint(object), count);
}

void DropContainer::Drop(int id, int count, SceneObject* object) {
    int amount = Player::Current()->Items->ItemCount(id);
    if (auto hud = HUD::instance()) hud->SetupResourceParticles(id, GetPoint(object), count, amount);
}

// ---- On the map ----

void DropContainer::DropOnMap(const ItemData& item, int count, SceneObject* object) {
    Vector3 position = object ? GetWorldPoint(object) : GameCamera::instance()->GetPivot();
    Parts parts(count);
    for (int i = 0; i < parts.count; ++i) MakeDrop(item, parts.size, parts.scale, position);
}

void DropContainer::MakeDrop(const ItemData& item, int partSize, float scale, const Vector3& position) {
    SceneObject* drop = DropItemPrefab ? DropItemPrefab->Copy() : Create<SceneObject>("Drop");
    Scenes::Active()->Add(drop);
    drop->SetPosition(position);
    drop->SetLocalScale(Vector3::One() * scale);
    Billboard::ApplyBillboardRotation(drop, GameCamera::CameraActive(), false, false, true);
    drop->SetLocalRotation(drop->LocalRotation() * Quaternion::Euler(0, 0, Random::Range(-15.0f, 15.0f)));
    auto picture = drop->GetComponentInChildren<SpriteRenderer>(true);
    if (!picture) {
        picture = drop->AddComponent<SpriteRenderer>();
        picture->material = Materials::Get(MaterialType::Sprite);
    }
    picture->sprite = item.icon;
    if (auto particles = drop->GetComponent<ParticleRenderer>()) particles->sprite = item.icon;
    StartRoutine(this, DropAnimation(drop, &item, partSize));
}

Routine DropContainer::DropAnimation(Ref<SceneObject> trans, const ItemData* item, int partSize) {
    float life = Random::Range(1.5f, 2.5f);
    Vector3 speed;
    speed.x = Random::Range(-1.3f, 1.3f);
    speed.y = Random::Range(3.0f, 6.0f);
    speed.z = Random::Range(-1.3f, 1.3f);
    float spin = Random::Range(-15.0f, 15.0f);
    float baseSpeed = Vector3::Dot(speed, speed);
    Vector3 baseScale = trans->LocalScale();
    float floor = std::min(trans->Position().y, 0.0f);
    auto pump = [&](const std::vector<Vector3>& stages) {
        TweenScaleMulti::Begin(trans, 0.3f, baseScale, stages);
    };
    pump({{0, 0, 0}, {1.3f, 1.3f, 1}, {1, 1, 1}});
    for (float age = 0; age < life;) {
        float seconds = Time::Delta();
        Vector3 place = trans->LocalPosition() + speed * seconds;
        float turn = spin * seconds * Vector3::Dot(speed, speed) / baseSpeed;
        trans->SetLocalRotation(trans->LocalRotation() * Quaternion::Euler(0, 0, turn));
        speed.y -= 8 * seconds;
        if (place.y <= floor && speed.y < -0.01f) {
            pump({{1, 1, 1}, {1.1f, 0.8f, 1}, {0.95f, 1.1f, 1}, {1, 1, 1}});
            place.y = floor - 0.01f;
            speed = Vector3::Scale(speed, {0.8f, -0.2f, 0.8f});
        }
        trans->SetLocalPosition(place);
        age += seconds;
        co_await NextFrame();
    }
    co_await NextFrame();
    pump({{1, 1, 1}, {1.1f, 1.1f, 1}, {1, 1, 1}, {0, 0, 0}});
    co_await Seconds(0.3);
    Audio::Play("pop");
    Drop(item->id, partSize, trans);
    ClickerObjectBase::PlayPuff(trans->Position());
    Destroy(trans);
}
