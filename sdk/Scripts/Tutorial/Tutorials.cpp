/*
 * Keeps the list of running lessons, shared by all, and the play counts, which belong to a player.
 * Lessons enter through Begin and leave through Stop. The static functions reach the counts
 * through the component of the current player; without one, counts read as 0 and changes are
 * dropped. A running lesson that isn't weak forbids saving, and a load breaks off what runs.
 */
#include "sdk/Scripts/Tutorial/Tutorials.h"

#include <algorithm>

#include "sdk/Scripts/GUI/UITutorialInterface.h"
#include "sdk/Scripts/Tools/Cast.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/Tutorial/Tutorial.h"
#include "sdk/Scripts/User/Player.h"

void Tutorials::InitStatics() {
    ::Player::CanSave.Add(&PlayerOnCanSave);
}

void Tutorials::OnWake() {
    ::Player::OnBeforeLoad.Add(this, &Tutorials::CancelingPlaying);
}

Ref<Tutorials> Tutorials::Current() {
    Ref<::Player> player = ::Player::Current();
    return player ? player->GetComponent<Tutorials>() : nullptr;
}

bool Tutorials::IsTownReady() {
    Ref<::Player> player = ::Player::Current();
    return player && player == ::Player::Active() && player->Loaded();
}

// ---- Those that run ----

void Tutorials::Begin(Tutorial* tutorial) {
    Active.emplace_back(tutorial);
    // The run that starts is included, so the first one reports 1. The number is stored before
    // listeners are told, so PlayCount agrees with what they get.
    int count = PlayCount(tutorial) + 1;
    PlayeCountSet(tutorial, count);
    Extensions::Tell(OnBegin, tutorial, count);
}

void Tutorials::Stop(Tutorial* tutorial) {
    std::erase(Active, Ref<Tutorial>(tutorial));
    if (executeEvents) Extensions::Tell(OnEnd, tutorial, PlayCount(tutorial));
}

bool Tutorials::IsPlaying(const Tutorial* tutorial) {
    return Extensions::Contains(Active, tutorial);
}

void Tutorials::PlayerOnCanSave(bool& canSave) {
    // Keeps a refusal that came from another listener. With no lesson running the answer stays as
    // it was.
    canSave = canSave && std::ranges::all_of(Active, [](const Ref<Tutorial>& tutorial) {
                  return !tutorial || tutorial->IsWeak();
              });
}

void Tutorials::CancelingPlaying(::Player* player, bool isFirstLoad) {
    // Lessons run on only at a first load of the current player.
    if (!isFirstLoad || !player->IsCurrent()) BreakOff();
}

void Tutorials::BreakOff() {
    // Silences OnEnd alone; the lessons still raise their own OnStopEvent.
    executeEvents = false;
    // A copy, since each Stop erases from Active. Going from the back ends the latest lesson
    // first.
    std::vector<Ref<Tutorial>> running = Active;
    for (std::size_t i = running.size(); i-- > 0;) {
        if (running[i]) running[i]->Stop();
    }
    // Removes what the stops left behind, such as empty references.
    Active.clear();
    UITutorialInterface::Hide(false);
    executeEvents = true;
}

// ---- How often each began ----

int Tutorials::PlayCount(const Tutorial* tutorial) {
    Ref<Tutorials> registry = Current();
    if (!tutorial || !registry) return 0;
    // Looks the key up without the index operator, which would add an entry for each lesson asked
    // about.
    auto count = registry->playCount.find(tutorial->SavegameKey);
    return count == registry->playCount.end() ? 0 : count->second;
}

void Tutorials::PlayeCountSet(const Tutorial* tutorial, int count) {
    if (Ref<Tutorials> registry = Current()) registry->playCount[tutorial->SavegameKey] = count;
}

JsonObject Tutorials::Serialize() {
    JsonObject section;
    for (const auto& [key, count] : playCount) {
        // Zero counts can be left out because a missing key reads as 0. Lessons without a key
        // share one entry, which isn't saved.
        if (!key.empty() && count > 0) section.Set(key, count);
    }
    return section;
}

void Tutorials::Deserialize(const JsonObject& section) {
    // Comes before the check, so that a player without this section starts with no counts instead
    // of keeping old ones.
    playCount.clear();
    if (!section) return;
    for (const auto& [key, count] : section) playCount[key] = Extensions::Cast<int>(count);
}
