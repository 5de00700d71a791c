#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "sdk/Scripts/Items/Enumerations.h"

class GUIList;
class PeopleIndicator;
class Player;
class Population;
class ResourceIndicator;
class SceneObject;

// The top bar with the counters of the player's items. Nothing flies to them yet: they show each change at
// once.
class HUD : public Component {
public:
    struct IndicatorLink {
        int ItemID = 0;
        Ref<ResourceIndicator> Indicator;
        void Fields(FieldVisitor& fields);
    };

    std::vector<IndicatorLink> links;
    // One counter for each storage.
    Ref<GUIList> storageIndicatorList;
    Ref<PeopleIndicator> people;

    static Ref<HUD> instance();

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // The counter of the item, or of the storage where it lies.
    Ref<ResourceIndicator> GetIndicator(int id) const;

    static void InitStatics();

private:
    void OnLoaded(Player* player, bool firstLoad);
    void OnItem(Player* player, int id, int change, SceneObject* source, DisplayType display, bool isLast);
    void OnPopulation(Population* population);

    std::vector<Ref<ResourceIndicator>> storageIndicators;
};
