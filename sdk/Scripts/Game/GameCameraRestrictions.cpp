#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Game/GraphicRaycasterEx.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

// Who forbids the player what, and who allows it all the same.
namespace {

using Restrictions = GameCamera::Restrictions;

struct Permission {
    Restrictions lifted = Restrictions::None;
    GameCamera::AllowedSource allowed;
};

template <class Value>
class ByOwner {
public:
    void Set(Object* owner, Value value) {
        auto own = std::ranges::find(entries, owner, [](const auto& entry) { return entry.first.Get(); });
        if (own == entries.end()) {
            entries.emplace_back(owner, std::move(value));
        } else {
            own->second = std::move(value);
        }
    }
    void Remove(const Object* owner) {
        std::erase_if(entries, [owner](const auto& entry) { return entry.first == owner; });
    }
    // Whether any owner is gone.
    bool DropLost() {
        return std::erase_if(entries, [](const auto& entry) { return !entry.first; }) > 0;
    }
    const Value* Find(const Object* owner) const {
        for (const auto& [other, value] : entries) {
            if (other == owner) return &value;
        }
        return nullptr;
    }

    std::vector<std::pair<Ref<Object>, Value>> entries;
};

struct State {
    ByOwner<Restrictions> restrictions;
    ByOwner<Permission> permissions;
    Restrictions combined = Restrictions::None;
    GameCamera::Entities allowedEntities;
    GameCamera::Objects allowedUI;
    bool isInterfaceBlocked = false;
};

Static<State> state;

void BlockUI(GraphicRaycasterEx::Results& results, const PointerEvent&) {
    std::erase_if(results, [](const RaycastResult& result) { return GameCamera::CheckUI(result.object); });
}

}  // namespace

void GameCamera::Block(Object* owner, Restrictions restrictions) {
    if (restrictions == Restrictions::None) {
        state.restrictions.Remove(owner);
    } else {
        state.restrictions.Set(owner, restrictions);
    }
    UpdateRestrictions();
}

void GameCamera::Block(Restrictions restrictions, bool forced) {
    if (forced) state.restrictions.entries.clear();
    Block(current.Get(), restrictions);
}

void GameCamera::Unblock(bool forced) {
    Block(Restrictions::None, forced);
}

GameCamera::Restrictions GameCamera::GetRestrictions() {
    return state.combined;
}

GameCamera::Restrictions GameCamera::GetRestrictions(const Object* owner) {
    const Restrictions* own = state.restrictions.Find(owner);
    return own ? *own : Restrictions::None;
}

const GameCamera::Entities& GameCamera::AllowedEntities() {
    return state.allowedEntities;
}
const GameCamera::Objects& GameCamera::AllowedUI() {
    return state.allowedUI;
}

void GameCamera::Allow(Object* owner, Restrictions lifted, const Entities& allowedEntities,
                       const Objects& allowedUI) {
    AllowLive(owner, lifted, [=](Entities& entities, Objects& objects) {
        entities = allowedEntities;
        objects = allowedUI;
    });
}

void GameCamera::AllowLive(Object* owner, Restrictions lifted, AllowedSource allowed) {
    state.permissions.Set(owner, {lifted, std::move(allowed)});
    UpdateRestrictions();
}

void GameCamera::Disallow(Object* owner) {
    state.permissions.Remove(owner);
    UpdateRestrictions();
}

void GameCamera::UpdateRestrictions() {
    bool isLost = state.restrictions.DropLost();
    isLost |= state.permissions.DropLost();
    if (isLost) Log::Warning("Permission owner got destroyed!");
    state.combined = Restrictions::None;
    state.allowedEntities.clear();
    state.allowedUI.clear();
    for (const auto& [owner, restrictions] : state.restrictions.entries) state.combined |= restrictions;
    for (const auto& [owner, permission] : state.permissions.entries) {
        state.combined &= ~permission.lifted;
        Entities entities;
        Objects objects;
        permission.allowed(entities, objects);
        state.allowedEntities.insert(state.allowedEntities.end(), entities.begin(), entities.end());
        state.allowedUI.insert(state.allowedUI.end(), objects.begin(), objects.end());
    }
    bool isBlocked = Has(state.combined, Restrictions::UI);
    if (std::exchange(state.isInterfaceBlocked, isBlocked) != isBlocked) {
        if (isBlocked) {
            GraphicRaycasterEx::OnRaycast.Add(&BlockUI);
        } else {
            GraphicRaycasterEx::OnRaycast.Remove(&BlockUI);
        }
    }
    OnUpdateRestrictions();
}

bool GameCamera::CheckUI(const SceneObject* object) {
    if (!object) return true;
    for (const Ref<SceneObject>& allowed : state.allowedUI) {
        // What stands behind one that is gone counts again when its owner has renewed the list.
        if (!allowed) return true;
        if (object->IsChildOf(allowed)) return false;
    }
    return true;
}

bool GameCamera::CheckUINoChild(const SceneObject* object) {
    return !object || !Extensions::Contains(state.allowedUI, object);
}
