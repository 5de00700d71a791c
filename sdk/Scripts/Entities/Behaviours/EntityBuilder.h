#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Other/TentGenerator.h"
#include "sdk/Scripts/Plugins/PushNotifications.h"

class EntityBuildData;
class MapObject;

// A building site: it stands for a building from the moment when the player takes it out of the shop until
// the building itself is there. First the player moves it about, then a tent stands on it, which the player
// opens in the end.
class EntityBuilder : public EntityBase, public TentGenerator::ITent, public PushNotifications::ISender {
public:
    // It is in the player's hand.
    inline static Static<Event<EntityBuilder*>> OnGlobalPlaced;
    // It was put down and paid for, or given up.
    inline static Static<Event<EntityBuilder*, bool>> OnGlobalConfirm;
    // With the building and true, or with a site that would have needed no time and false.
    inline static Static<Event<EntityBase*, bool>> OnGlobalBuilt;
    Event<> OnPlaced;
    Event<bool> OnBuilt;

    Ref<ComponentJobQueueData> jobs;

    // Of the building sites themselves.
    static const ::EntityData* DatabaseEntry();
    // Under the finger. Without money the building comes out of the storage.
    static EntityBuilder* CreateDraggable(const ::EntityData* entity, bool takeMoney);
    // Finished, and waiting to be opened.
    static EntityBuilder* CreateStatic(const ::EntityData* entity, const Vector3& position, bool doSnap);

    // What will stand here; none when there is no such row any more.
    const ::EntityData* Entity() const;
    const EntityBuildData* Pack() const { return pack; }
    bool IsComplete() const { return isComplete; }
    bool IsSet() const { return isSet; }
    // The building comes out of the storage, which earns nothing.
    bool IsStored() const { return isStored; }
    // The same of the building that OnGlobalBuilt tells of.
    static bool IsOutOfStorage() { return isOutOfStorage; }
    ::MapObject* MapObject() const;
    // The building that was here before comes back with what it had.
    void KeepState(const JsonObject& record) { packed = record; }

    // Finishes the work at once.
    void BuildTimerComplete();
    // For whoever opens the site in place of the player.
    void DoOnSelect();
    void Build() override;
    // From the entrance to the nearest footpath.
    void BuildPath();
    std::vector<PushNotifications::Message> PushMessage() override;

    const ::EntityData* EntityData() const override;
    const ::EntityData* PlacedData() const override;
    // An animal can be put down anywhere as long as a yard takes it in.
    bool IsPlaceSuitable(bool isFree) const override;
    void Init() override;
    EntityState OnStateChanged(EntityState newState) override;
    SceneObject* ViewObjectInstantiate(const ::EntityData* row) override;
    void OnViewEnable() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;
    void AfterDeserialize(const JsonObject& record) override;

    static void InitStatics();

private:
    static void TryCancel(bool& isAllowed, bool failedToAccept);
    static void NoConfirm(bool& showConfirm) { showConfirm = false; }
    static void Unhook(EntityBuilder*, bool);

    void ApplyEntity(const ::EntityData* entity);
    void ApplyLogic();
    void BuildTimerStart(int time, bool forced, bool takeMoney);
    void PlaceFence(bool isPaid, bool takeMoney);
    SharedItem Price() const;
    bool TakeMoney();
    void PayDecline();
    void Confirm(bool isAccepted);
    void SkipFirstClick();
    void OnBuildFinished(ComponentJobQueueData*, SharedJob);
    void SetComplete(bool value);
    void ShowBubbles();
    bool OnSelect(bool isSelf);
    void AskForFinalizePrice();
    void PayFinalizePrice();
    void BuiltEntity(bool leaveObject);
    void TellBuilt(const Ref<EntityBase>& entity, bool isBuilt);
    void MoveIn(EntityBase& building);
    int BuildTime() const;

    int entityId = 0;
    const EntityBuildData* pack = nullptr;
    // For a building that isn't sold.
    std::shared_ptr<const EntityBuildData> substitutePack;
    bool isStored = false;
    inline static Static<bool> isOutOfStorage;
    bool isSet = false;
    bool isComplete = false;
    // The player has opened it, and paid what that costs.
    bool isTentOpenening = false;
    JsonObject packed{nullptr};
};
