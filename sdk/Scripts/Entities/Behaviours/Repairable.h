#pragma once

#include <memory>

#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Other/TentGenerator.h"

class Area;
class ComponentMapObjectData;

// What all buildings share that stand broken in the town until the player repairs them: the player pays for
// the first job of the building's queue, a tent stands over the work, and a tap on it shows the result.
class Repairable : public TentGenerator::ITent, public EntityDatabase::IUnlockable {
public:
    // The tent has given way to the repaired building.
    Event<> OnBoxOpen;

    bool isTentOpenening = false;
    bool UseTent = true;
    std::shared_ptr<ItemCraftData> RepairInfo;
    // Where it stands. Found when the player first taps the ruin.
    Ref<::Area> Area;
    Ref<ComponentJobQueueData> Job;
    Ref<ComponentMapObjectData> Map;

    explicit Repairable(EntityBase& building) : building(building) {}

    bool IsRepaired() const override { return isRepaired; }
    // Tells everybody each time that it is set to true.
    void SetIsRepaired(bool value);
    // The same for what the town's record says, which brings nothing new.
    void ReadIsRepaired(bool value);
    // Work is under way, or waits for the player to open the tent.
    virtual bool IsRepairing() const { return Job && (Job->GotJob() || Job->GotDrop()); }
    int GetUnlockLevel() const override;

    // Takes the price, unless it is forced, and begins. False also when the player is asked to buy what is
    // missing; the work then begins by itself.
    virtual bool TryRepair(bool forced);
    // Hands out the product and opens the tent. Nothing happens while the product finds no room.
    virtual void CompleteRepairing();
    void Build() override;
    // Shows the building as it is.
    virtual void Refresh() = 0;

    // ---- For buildings that stand pale while they are broken ----
    void RefreshView();
    void SetVisibility(float opacity);

protected:
    // To be called by the building's own hooks.
    virtual void InitRepair();
    void InitPaleView();
    const EntityData* ShownRow(const EntityData* row) const;
    void ShowRepair();
    void SetMode(int mode);

    // The last job has ended.
    virtual void OnWorkDone();
    virtual void AnnounceRepaired() = 0;
    // What the repair brings. It may have ended while the town was closed: then this comes before Start.
    virtual void DidRepaired() {}
    // Before level and land are looked at. True when the tap leads nowhere; the player may be told why.
    virtual bool RefuseOutOfReach() { return false; }
    virtual bool CanOfferRepair() { return true; }
    // There is nothing to save.
    virtual bool IsUntouched() const { return false; }

    EntityBase& building;

private:
    bool OnTap(bool isOwnTown);
    bool Refuse();
    void OfferRepair();
    void TapTent();
    bool HasRoomFor(const ItemList& products) const;
    Ref<TentGenerator> Tent() const;

    const EntityBuildData* pack = nullptr;
    bool isRepaired = false;
};
