#include "sdk/Scripts/Entities/EntityBase.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/FlagGuard.h"
#include "engine/base/Log.h"
#include "engine/content/Content.h"
#include "engine/scene/Hooks.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Components/iComponent.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityID.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

// ---- Creation ----

EntityBase* EntityBase::Create(const ::EntityData* row, const Vector3& position, std::uint16_t id,
                               EntitiesController* controller) {
    if (!row) return nullptr;
    if (!controller) controller = ::Player::Active()->Entities;
    const ClassInfo* behaviour = row->GetBehaviour();
    if (!behaviour || !behaviour->create || !behaviour->IsA(ClassInfo::Of<EntityBase>())) {
        Log::Error("The entity type " + row->name + " has no behaviour");
        return nullptr;
    }
    // Component data subscribe themselves, so an entity that can't get a number must not get that far.
    if (id == 0) id = controller->GetNextID(false);
    if (id == 0) return nullptr;

    auto* entity = static_cast<EntityBase*>(behaviour->create());
    entity->_mEntityData = row;
    entity->_ID = id;
    entity->viewObjectPosition =
        controller->GetObject()->LocalToWorld().Inverse().TransformDirection(position);
    entity->components = row->ComponentList();
    entity->Controller = controller;
    if (entity->components) {
        for (const Ref<iComponent>& component : *entity->components) {
            entity->componentData.emplace_back(component->MakeData(entity));
        }
    }
    controller->AddEntity(entity);
    std::string authored = entity->IsDefault() ? EntitiesController::GetSerializedJSON(id) : "";
    if (!authored.empty()) entity->EditorDeserialize(authored);
    entity->Init();
    controller->RegisterStart(entity);
    // It is in the registry: a failure mustn't keep it from who made it, and will want another.
    Extensions::Tell(OnEntityCreate, entity);
    return entity;
}

EntityBase* EntityBase::Create(const JsonObject& record, EntitiesController* controller) {
    auto id = JSONHelper::Get<std::uint16_t>(record, "eId", 0);
    EntityBase* entity = controller->GetEntityByID(id);
    Vector3 position = entity ? entity->ViewObjectPosition() : Vector3();
    position.x = JSONHelper::Get(record, "x", position.x);
    position.z = JSONHelper::Get(record, "z", position.z);
    if (!entity) {
        const ::EntityData* row = EntityDatabase::instance()->Item(JSONHelper::Get(record, "sId", -1));
        entity = Create(row, position, id, controller);
        if (!entity) return nullptr;
    }
    entity->SetViewObjectPosition(position);
    entity->JSONData = record;
    entity->Deserialize(record);
    return entity;
}

void EntityBase::Fields(FieldVisitor& fields) {
    fields("IsTemporary", IsTemporary);
}

void EntityBase::EditorDeserialize(const std::string& text) {
    std::string lines = text;
    std::replace(lines.begin(), lines.end(), ';', '\n');
    Content::ReadFields(*this, lines, ToString());
}

// ---- Identity ----

std::string EntityBase::ToString() const {
    return name() + " - " + std::to_string(_ID);
}
std::string EntityBase::name() const {
    return EntityData() ? EntityData()->name : "";
}
bool EntityBase::IsDefault() const {
    return EntityID::GetDefault(_ID);
}
bool EntityBase::IsAtDefaultPosition() const {
    std::optional<Vector3> home = EntitiesController::GetDefaultPosition(_ID);
    return home && (ViewObjectPosition() - *home).SquaredLength() < 0.05f;
}
std::uint16_t EntityBase::IDLocal() const {
    return EntityID::GetID(_ID);
}
Ref<::Player> EntityBase::GetPlayer() const {
    return Controller->Player;
}

void EntityBase::SetID(std::uint16_t value) {
    std::uint16_t before = std::exchange(_ID, value);
    if (Controller) Controller->IdentityChanged(this, before);
}

// ---- State ----

void EntityBase::StateChange(EntityState state) {
    state = OnStateChanged(state);
    for (const Ref<iComponentData>& data : componentData) {
        if (data) data->OnStateChanged(state);
    }
    m_currentEntityState = state;
    OnAfterStateChanged(state);
    Extensions::Tell(OnStateChangedEvent, this, state);
}

// ---- Saves ----

JsonObject EntityBase::Serialize() {
    JsonObject record{{"eId", _ID}};
    // A damaged save may have given a default entity's number to any other.
    if (!Defaults) record.Set("sId", EntityData()->id);
    Vector3 position = savedPosition.value_or(ViewObjectPosition());
    if (!Defaults || !(position == Defaults->Position)) {
        record.Set("x", position.x);
        record.Set("z", position.z);
    }
    if (m_currentEntityState != EntityState::NONE) record.Set("st", int(m_currentEntityState));
    JsonObject saved;
    const auto before = JSONHelper::Get<JsonObject>(JSONData, "cm");
    for (const Ref<iComponentData>& data : componentData) {
        // One that fails stays as it was last.
        auto own = JSONHelper::Get<JsonObject>(before, data->NameShort());
        Hooks::Guard("Saving " + data->NameShort(), this, [&] { own = data->Serialize(); });
        if (own) saved.Set(data->NameShort(), own);
    }
    // What a component that doesn't exist here wrote must not be lost.
    for (auto [key, value] : before) {
        auto wrote = [&key = key](const Ref<iComponentData>& data) { return data->NameShort() == key; };
        if (std::ranges::none_of(componentData, wrote)) saved.Set(key, value);
    }
    if (saved.Count() > 0) record.Set("cm", saved);
    JSONData = record;
    return record;
}

void EntityBase::Deserialize(const JsonObject& record) {
    Unknown.Clear();
    for (auto [key, value] : JSONHelper::Get<JsonObject>(record, "cm")) {
        for (const Ref<iComponentData>& data : componentData) {
            // What is read may end the entity.
            if (!data || data->NameShort() != key) continue;
            data->Deserialize(value.AsObject());
            break;
        }
    }
    StateChange(JSONHelper::Get(record, "st", EntityState::NONE));
}

// ---- Destruction ----

void EntityBase::Destroy(bool isClearing, bool removeViewObject) {
    if (!IsAlive()) {
        Log::Error("Trying to destroy already destroyed object");
        return;
    }
    Controller->RemoveEntity(this, isClearing);
    // It has left the registry, so nobody would find what a failure left standing.
    for (const auto& failures : {Extensions::TryExecute(OnThisEntityDestroy, isClearing),
                                 Extensions::TryExecute(OnEntityDestroy, this, isClearing)}) {
        if (failures) Log::Error(ToString() + ": " + *failures);
    }
    if (removeViewObject) {
        ViewObjectDestroy();
    } else if (ViewObject) {
        for (const Ref<iComponentData>& data : componentData) data->OnViewDisable();
        if (ViewObject) ViewObject->Entity = nullptr;
    }
    for (const Ref<iComponentData>& data : componentData) data->Destroy();
    DestroyNow(this);
}

// ---- View ----

SceneObject* EntityBase::ViewObjectInstantiate(const ::EntityData* row) {
    SceneObject* original = row->prefab;
    if (!original) return nullptr;
    SceneObject* copy = original->Copy();
    copy->SetActive(false);
    return copy;
}

EntityView* EntityBase::ViewObjectCreate(const Vector3& position) {
    SetViewObjectPosition(position);
    return ViewObjectCreate();
}

EntityView* EntityBase::ViewObjectCreate(const ::EntityData* row) {
    return ViewObject ? ViewObject.Get() : ViewObjectCreate(row, ViewObjectCreateBase(row));
}

EntityView* EntityBase::ViewObjectCreateBase(const ::EntityData* row) {
    if (ViewObject) return ViewObject;
    // The own town while a friend's is on show.
    if (!Controller->IsEnabled()) return nullptr;
    bool isAllowed = true;
    OnThisVisibilityConfirm.Visit([&](const auto& handler) { isAllowed = isAllowed && handler(this); });
    if (!isAllowed) return nullptr;
    if (!row) {
        Log::Error("EntityData is null! Cannot create object");
        return nullptr;
    }
    FlagGuard initializing(isInitializing);
    SceneObject* object = ViewObjectInstantiate(row);
    if (!object) return nullptr;
    object->name = row->name;
    Ref<EntityView> view = Extensions::GetComponentForced<EntityView>(object);
    object->SetParent(Controller->GetObject(), Keep::Local);
    object->SetLocalPosition(viewObjectPosition);
    view->Entity = this;
    ViewObject = view;
    object->SetActive(true);
    ViewObjectUpdateParent();
    return ViewObject;
}

EntityView* EntityBase::ViewObjectCreate(const ::EntityData* row, EntityView* view) {
    if (!view) return nullptr;
    FlagGuard initializing(isInitializing);
    // Any of these may take the view down, or the whole entity.
    for (const Ref<iComponentData>& data : componentData) {
        if (ViewObject && data) data->OnViewEnable(view);
    }
    if (ViewObject) {
        std::vector<Ref<IEntityView>> scripts = view->ViewInterfaces();
        for (const Ref<IEntityView>& script : scripts) {
            if (script && ViewObject) script->Init(this, row);
        }
    }
    if (ViewObject) OnViewEnable();
    if (ViewObject) StateChange(m_currentEntityState);
    if (!ViewObject) {
        Log::Error("View Object " + name() + " got deleted during initialization event.");
        return nullptr;
    }
    Extensions::Tell(OnThisEntityVisibility, view, true);
    if (ViewObject) Extensions::Tell(OnEntityVisibility, view, true);
    return ViewObject;
}

void EntityBase::ViewObjectDestroy(bool leaveObject) {
    if (!ViewObject) return;
    viewObjectPosition = ViewGameObject()->LocalPosition();
    // The view goes whoever fails; a sale or a reload is under way.
    for (const auto& failures : {Extensions::TryExecute(OnThisEntityVisibility, ViewObject.Get(), false),
                                 Extensions::TryExecute(OnEntityVisibility, ViewObject.Get(), false)}) {
        if (failures) Log::Error(ToString() + ": " + *failures);
    }
    if (!ViewObject) return;
    Hooks::Guard("OnViewDisable", this, [this] {
        for (const Ref<iComponentData>& data : componentData) data->OnViewDisable();
        OnViewDisable();
    });
    if (ViewObject && leaveObject) {
        ViewObject->Entity = nullptr;
    } else if (ViewObject) {
        ViewObjectDestructor();
    }
    ViewObject = nullptr;
}

// Gives its ground back at once: what replaces it may take its place in this frame.
void EntityBase::ViewObjectDestructor() {
    ViewGameObject()->SetActive(false);
    ::Destroy(ViewGameObject());
}

void EntityBase::ViewObjectUpdateParent() {
    if (!ViewObject) return;
    if (!parent) {
        ViewGameObject()->SetParent(Controller->GetObject(), Keep::Local);
        return;
    }
    if (parent->ViewObject) {
        ViewGameObject()->SetParent(parent->ViewObject->ChildNode(), Keep::Local);
        return;
    }
    EntityView* parentView = parent->ViewObjectCreateBase(parent->EntityData());
    if (!parentView) return;
    ViewGameObject()->SetParent(parentView->ChildNode(), Keep::Local);
    parent->ViewObjectCreate(parent->EntityData(), parentView);
}

void EntityBase::SetParent(EntityBase* entity) {
    parent = entity;
    ViewObjectUpdateParent();
}

Ref<SceneObject> EntityBase::ViewGameObject() const {
    return ViewObject ? ViewObject->GetObject() : nullptr;
}
SceneObject* EntityBase::BubbleNode() const {
    return ViewObject ? ViewObject->BubbleNode() : nullptr;
}

Vector3 EntityBase::ViewObjectPosition() const {
    return ViewObject ? ViewGameObject()->LocalPosition() : viewObjectPosition;
}

void EntityBase::HoldSavedPosition(bool isHeld) {
    savedPosition = isHeld ? std::optional(ViewObjectPosition()) : std::nullopt;
}

void EntityBase::SetViewObjectPosition(const Vector3& value) {
    viewObjectPosition = value;
    if (ViewObject) ViewGameObject()->SetLocalPosition(value);
}

Vector3 EntityBase::ViewObjectWorldPosition() const {
    return ViewObject ? ViewGameObject()->Position() : viewObjectPosition;
}

void EntityBase::SetViewObjectWorldPosition(const Vector3& value) {
    if (!ViewObject) return;
    ViewGameObject()->SetPosition(value);
    viewObjectPosition = ViewGameObject()->LocalPosition();
}
