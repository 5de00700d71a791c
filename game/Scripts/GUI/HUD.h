#pragma once

#include <unordered_map>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Items/Item.h"

class AttractedParticles;
class GUIList;
class PeopleIndicator;
class Player;
class Population;
class ResourceIndicator;
class SceneObject;
class Sprite;

// The top bar with the counters of the player's items. What is gained flies to its counter, coins that are
// spent leave theirs, and all else that is spent falls.
class HUD : public Component {
public:
    struct IndicatorLink {
        int ItemID = 0;
        Ref<ResourceIndicator> Indicator;
        void Fields(FieldVisitor& fields);
    };

    // The last particle of a gain has arrived; with the item's id.
    inline static Static<Event<int>> OnAnimationEnd;

    Ref<SceneObject> particlePrefab;
    std::vector<IndicatorLink> links;
    // One counter for each storage.
    Ref<GUIList> storageIndicatorList;
    Ref<PeopleIndicator> people;

    static Ref<HUD> instance() { return current; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // The counter of the item, or of the storage where it lies.
    Ref<ResourceIndicator> GetIndicator(int id) const;
    // Shows what the player has now, without an animation.
    void Refresh(int id);

    // ---- Effects. Each answers the object of its particles, or none when there is nothing to show ----
    // Flies to the counter, which then shows the new amount.
    SceneObject* SetupResourceParticles(int id, const Vector3& position, int addedAmount, int currentAmount);
    // Coins fly from their counter to the position; other items fall from there.
    SceneObject* SetupResourceParticles(int id, const Vector3& position, int removedAmount);
    // The same for a place in the town, before which they stay while the view moves.
    void SetupResourceParticlesToWorldPoint(int id, const Vector3& position, int addedAmount,
                                            int currentAmount);
    void SetupResourceParticlesToWorldPoint(int id, const Vector3& position, int removedAmount);
    void ShowResourceDrop(SceneObject* worldObject, const ItemList& items);
    AttractedParticles* SpawnResourceParticle(const Vector3& position, const Sprite* icon);
    // The particles of all gains on their way. The more there are, the fewer a new gain gets.
    int ParticleCount() const { return particleCount; }

private:
    void OnLoaded(Player* player, bool firstLoad);
    void OnPopulation(Population* population);
    void OnHit(ResourceIndicator& counter, int amount);
    void OnLastHit(ResourceIndicator& counter, int id, int currentAmount, int shown);
    static void Follow(SceneObject* particles, const Vector3& position);
    static Routine FollowRoutine(Ref<SceneObject> particles, Vector3 position);

    inline static Instance<HUD> current;
    std::vector<Ref<ResourceIndicator>> storageIndicators;
    // Gains on their way, by their item and by their counter.
    std::vector<int> itemAnimCount;
    std::unordered_map<const ResourceIndicator*, int> targetCounts;
    int particleCount = 0;
};
