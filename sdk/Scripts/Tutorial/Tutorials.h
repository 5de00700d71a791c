#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/User/PlayerStored.h"

class Tutorial;

// The lessons that run, and how often each has begun.
class Tutorials : public PlayerStored {
public:
    // With the count, this run included.
    inline static Static<Event<Tutorial*, int>> OnBegin;
    // Not when a load breaks the lesson off.
    inline static Static<Event<Tutorial*, int>> OnEnd;
    // In each frame.
    inline static Static<Event<>> OnUpdate;
    inline static Static<std::vector<Ref<Tutorial>>> Active;

    void OnWake() override;
    void Update() override { OnUpdate(); }

    static Ref<Tutorials> Current();
    static void Begin(Tutorial* tutorial);
    static void Stop(Tutorial* tutorial);
    // A load takes the town away, or could not read it: all lessons end and have no sequel.
    static void BreakOff();
    static bool IsPlaying(const Tutorial* tutorial);
    static int PlayCount(const Tutorial* tutorial);
    static void PlayeCountSet(const Tutorial* tutorial, int count);
    // False while a load takes the town away: what ends then has no sequel.
    static bool IsTownReady();

    JsonObject Serialize() override;
    void Deserialize(const JsonObject& section) override;

    static void InitStatics();

private:
    static void PlayerOnCanSave(bool& canSave);
    void CancelingPlaying(::Player* player, bool isFirstLoad);

    // False while a load breaks lessons off.
    inline static Static<bool> executeEvents = true;

    // By the lessons' save keys.
    OrderedMap<std::string, int> playCount;
};
