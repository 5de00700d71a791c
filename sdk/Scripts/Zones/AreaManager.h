#pragma once

#include <functional>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/base/Vector3.h"
#include "sdk/Scripts/Zones/Area.h"
#include "sdk/Scripts/Zones/AreaInfoController.h"

// All areas of the map, which lie below its object. A tap on closed land offers it.
class AreaManager : public AreaInfoController {
public:
    using Areas = std::vector<Ref<Area>>;

    inline static Static<Event<>> OnAreasApplied;

    // In place of what the areas say themselves.
    Ref<AreaInfoController> CustomController;
    // Normal ones, in the order in which they were opened.
    Areas AreasUnlocked;
    // The chosen area was tapped again.
    std::function<void()> OnActivate;

    static Ref<AreaManager> instance() { return current; }
    static AreaInfoController* Controller();
    // None for a number without an area.
    static Area* GetArea(int index);
    // Also without such an area.
    static bool GetUnlocked(int index);
    // Open land on which buildings may be put.
    static bool GetAvailable(int index);
    static Area* FindArea(const Vector3& point);

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;

    const Areas& AllAreas() const { return allAreas; }
    Areas AreasInProgress() const;
    // Nothing was bought yet that is open, or only waits for a tap.
    bool IsFirstArea() const;
    // How many others were bought; with `isOpen` only those that are open.
    int BoughtBeside(const Area* area, bool isOpen) const;
    // Tells everybody how the areas are, after a load.
    void Apply();
    void Activate(int index);
    void Select(int index);
    void Deselect();
    void OnAreaSelect(Area* area);
    void ListUnlocked(Area* area);

    bool GetAreaUnlockable(const Area* area) override;
    ItemList GetAreaPrice(const Area*, const ItemList& own) override { return own; }
    ItemList GetAreaReward(const Area*, const ItemList& own) override { return own; }
    int GetAreaUnlockTime(const Area*, int own) override { return own; }

private:
    void OnEmptyClick();
    void OfferArea(Area* area);

    inline static Instance<AreaManager> current;
    Areas allAreas;
    Ref<Area> selectedArea;
};
