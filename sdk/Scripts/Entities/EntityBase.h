#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/base/Vector3.h"
#include "sdk/Scripts/Entities/Components/iComponentData.h"
#include "sdk/Scripts/Entities/Enumerations.h"
#include "sdk/Scripts/Items/UnknownRecords.h"
#include "sdk/Scripts/Tools/ISerializable.h"
#include "sdk/Scripts/Tools/JsonObject.h"

class EntitiesController;
class EntityData;
class EntityView;
class Player;
class SceneObject;
class iComponent;
struct EntityDefaultRecord;

// A town object: building, field, animal, decoration. It lives outside the scene; only its view is a scene
// object, and it can do without one. Behaviours derive from this class.
class EntityBase : public Object, public ISerializable<JsonObject> {
public:
    inline static Static<Event<EntityBase*>> OnEntityCreate;
    // The flag says that a whole town is being cleared.
    inline static Static<Event<EntityBase*, bool>> OnEntityDestroy;
    inline static Static<Event<EntityView*, bool>> OnEntityVisibility;

    ConsentEvent<EntityBase*> OnThisVisibilityConfirm;
    Event<bool> OnThisEntityDestroy;
    Event<EntityView*, bool> OnThisEntityVisibility;
    Event<EntityBase*, EntityState> OnStateChangedEvent;

    // Never written to the save.
    bool IsTemporary = false;
    // Start was called, so it may be shown.
    bool IsStarted = false;
    Ref<EntityView> ViewObject;
    Ref<EntitiesController> Controller;
    // The record last read or written.
    JsonObject JSONData{nullptr};
    // Of that record. The controller writes them back.
    UnknownRecords Unknown;
    // Of an entity that stands in the town from the start.
    const EntityDefaultRecord* Defaults = nullptr;

    static EntityBase* Create(const EntityData* row, const Vector3& position, std::uint16_t id = 0,
                              EntitiesController* controller = nullptr);
    // Updates the entity that has the record's identity, if there is one.
    static EntityBase* Create(const JsonObject& record, EntitiesController* controller);

    void Fields(FieldVisitor& fields) override;
    // Sets authored fields from a text in the form of content files, with semicolons between them.
    void EditorDeserialize(const std::string& text);
    std::string DisplayName() const override { return ToString(); }
    std::string ToString() const;
    std::string name() const;
    // The packed identity: see EntityID.
    std::uint16_t ID() const { return _ID; }
    void SetID(std::uint16_t value);
    bool IsDefault() const;
    // It stands where the town had it at first.
    bool IsAtDefaultPosition() const;
    std::uint16_t IDLocal() const;
    Ref<::Player> GetPlayer() const;
    bool IsInitializing() const { return isInitializing; }
    const ::EntityData* EntityDataActual() const { return _mEntityData; }

    EntityState CurrentEntityState() const { return m_currentEntityState; }
    // Runs all its steps also when the state stays the same.
    void StateChange(EntityState state);
    void StateReset() { StateChange(EntityState::NONE); }

    // ---- What behaviours override, in the order of an entity's life ----
    // A behaviour may present another row than its own.
    virtual const ::EntityData* EntityData() const { return _mEntityData; }
    // What will stand there: a building site answers with its building.
    virtual const ::EntityData* PlacedData() const { return EntityData(); }
    // Whether it may be put down where it is; the map says whether the ground is free.
    virtual bool IsPlaceSuitable(bool isFree) const { return isFree; }
    virtual void Init() {}
    virtual void Start() {}
    virtual void OnBuilt() {}
    // Answers the state that is really taken.
    virtual EntityState OnStateChanged(EntityState newState) { return newState; }
    virtual void OnAfterStateChanged(EntityState) {}
    virtual void Destroy(bool isClearing, bool removeViewObject);
    virtual void BeforeSerialize() {}
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;
    virtual void AfterDeserialize(const JsonObject&) {}
    virtual SceneObject* ViewObjectInstantiate(const ::EntityData* row);
    virtual void OnViewEnable() {}
    virtual void ViewObjectDestructor();
    virtual void OnViewDisable() {}

    // ---- View ----
    EntityView* ViewObjectCreate() { return ViewObjectCreate(EntityData()); }
    EntityView* ViewObjectCreate(const Vector3& position);
    EntityView* ViewObjectCreate(const ::EntityData* row);
    EntityView* ViewObjectCreateBase(const ::EntityData* row);
    EntityView* ViewObjectCreate(const ::EntityData* row, EntityView* view);
    void ViewObjectUpdateParent();
    // One that is left ends its own way.
    void ViewObjectDestroy(bool leaveObject = false);
    Ref<SceneObject> ViewGameObject() const;
    // In the frame of the controller, also while there is no view.
    Vector3 ViewObjectPosition() const;
    void SetViewObjectPosition(const Vector3& value);
    // Saves keep the present position until it is let go.
    void HoldSavedPosition(bool isHeld);
    Vector3 ViewObjectWorldPosition() const;
    void SetViewObjectWorldPosition(const Vector3& value);
    SceneObject* BubbleNode() const;
    EntityBase* Parent() const { return parent; }
    void SetParent(EntityBase* entity);

    // ---- Components ----
    const std::vector<Ref<iComponentData>>& GetData() const { return componentData; }
    template <class T>
    Ref<T> GetData() const {
        for (const Ref<iComponentData>& data : componentData) {
            if (T* found = dynamic_cast<T*>(data.Get())) return found;
        }
        return nullptr;
    }
    template <class T>
    Ref<T> GetComponent() const {
        if (!components) return nullptr;
        for (const Ref<iComponent>& component : *components) {
            if (T* found = dynamic_cast<T*>(component.Get())) return found;
        }
        return nullptr;
    }
    template <class T>
    Ref<T> GetSettings() const {
        for (const Ref<iComponentData>& data : componentData) {
            if (T* found = dynamic_cast<T*>(data->GetSettings())) return found;
        }
        return nullptr;
    }
    // Both stand in EntityView.h.
    template <class T>
    Ref<T> GetViewComponent() const;
    template <class T>
    Ref<T> GetViewComponentInChildren() const;

private:
    std::uint16_t _ID = 0;
    const ::EntityData* _mEntityData = nullptr;
    EntityState m_currentEntityState = EntityState::NONE;
    // The category's own list, shared by all its entities.
    const std::vector<Ref<iComponent>>* components = nullptr;
    std::vector<Ref<iComponentData>> componentData;
    Vector3 viewObjectPosition;
    std::optional<Vector3> savedPosition;
    Ref<EntityBase> parent;
    bool isInitializing = false;
};
