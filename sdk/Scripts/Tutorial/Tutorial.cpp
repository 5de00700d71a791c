/*
 * Ties the run of a lesson to the loading of a player and to the register in Tutorials. A load or
 * TryBegin leads to OnLoad, which weighs AutoStart against the play count and then calls Begin.
 * The base class calls back OnBegin and OnStop, which enter the lesson in Tutorials::Active and
 * take it out again.
 */
#include "sdk/Scripts/Tutorial/Tutorial.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialStage.h"
#include "sdk/Scripts/Tutorial/Tutorials.h"
#include "sdk/Scripts/User/Player.h"

void Tutorial::Fields(FieldVisitor& fields) {
    TutorialBase::Fields(fields);
    fields("SavegameKey", SavegameKey)("AutoStart", AutoStart);
}

void Tutorial::OnEnabled() {
    if (AutoStart == AutoStartType::Once && SavegameKey.empty()) {
        Log::Error("The lesson " + GetObject()->name +
                   " begins anew with each start until it has a SavegameKey");
    }
    Player::OnAfterLoaded.Add(this, &Tutorial::OnLoad);
    RefreshLinks();
}

void Tutorial::OnDisabled() {
    Player::OnAfterLoaded.Remove(this, &Tutorial::OnLoad);
}

void Tutorial::TryBegin() {
    if (!IsPlaying()) OnLoad(Player::Current(), false);
}

void Tutorial::OnLoad(Player* player, bool) {
    if (!player || !player->IsCurrent()) return;
    // With Once, a count of 0 is due and a count of 1 isn't; EveryTime doesn't look at the count.
    bool isDue = AutoStart == AutoStartType::EveryTime ||
                 (AutoStart == AutoStartType::Once && Tutorials::PlayCount(this) == 0);
    if (!isDue) return;
    // A run that a visit broke off has left some of them complete.
    for (const Ref<TutorialStage>& stage : Stages) {
        if (stage) stage->ResetComplete();
    }
    Begin();
}

bool Tutorial::IsPlaying() const {
    return TutorialBase::IsPlaying() || Tutorials::IsPlaying(this);
}

void Tutorial::SetIsWeak(bool value) {
    // While a lesson is weak the game may be saved, so its run is taken out of the count: 3
    // becomes 2, and 3 again when Leave makes it strong. This must come before the base changes
    // the flag, or the comparison would find no difference.
    if (value != IsWeak() && Tutorials::IsPlaying(this)) {
        Tutorials::PlayeCountSet(this, Tutorials::PlayCount(this) + (value ? -1 : 1));
    }
    TutorialBase::SetIsWeak(value);
}

void Tutorial::OnBegin() {
    Tutorials::Begin(this);
}

// The stages clean up when they hear of the stop. The quests don't: they listen to OnGlobalStopEvent.
void Tutorial::OnStop() {
    // Leaves the register first, so that a listener who asks IsPlaying hears no.
    Tutorials::Stop(this);
    Extensions::Tell(OnStopEvent, this);
}
