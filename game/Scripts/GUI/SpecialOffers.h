#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Tools/JsonObject.h"

class Player;
class VirtualGood;

// A bundle that is cheaper for a while.
class OfferType {
public:
    std::string _tag;
    // What it is compared with.
    std::string _baseTag;
    int LevelStart = 0;
    // In seconds: how long it holds, and how long none comes after it.
    int offerTime = 3600;
    std::int64_t Cooldown = 43200;
    // Only for players who have spent from the lower to the upper sum.
    bool CheckPays = false;
    int minPays = 0;
    int maxPays = 0;

    void Fields(FieldVisitor& fields);
    // None when the catalogue lacks them.
    VirtualGood* myGood() const;
    VirtualGood* baseGood() const;
    // In percent; 0 without both.
    int sale() const;
};

// Makes one offer at a time, with its end on the button over the town.
class SpecialOffers : public Component {
public:
    // The first that suits the player comes.
    std::vector<OfferType> offers;

    // On the game's clock: the end of the running offer and of the pause after the last one. -1 without one.
    inline static Static<std::int64_t> offertime = -1;
    inline static Static<std::int64_t> timeout = -1;

    bool active() const;
    void RefreshOffers(bool pIsOn);
    void StartOffer(const OfferType& offer);
    void StopOffer();
    void ShowOffer();
    void ReFreshUI();

    void Fields(FieldVisitor& fields) override;
    void Start() override;
    void Update() override;
    void OnDestroy() override;

private:
    const OfferType* FindOffer() const;
    void OnPlayerLoad(Player* player, bool first);
    void LevelUp(Player* player);
    void OnGlobalPurchased(const VirtualGood* good);
    JsonObject Save(Player* player) const;
    void Load(Player* player, const JsonObject& data);

    // None when none runs.
    const OfferType* Offer = nullptr;
    // Until the next look at the clock.
    float _tm = -1;
};
