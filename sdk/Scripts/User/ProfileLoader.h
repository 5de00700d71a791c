#pragma once

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Localization/StringLocale.h"
#include "sdk/Scripts/User/Player.h"

// Offers the player a newer town from the game server after a login. It is looked at first, and nothing is
// saved until the player has chosen one of the two.
class ProfileLoader : public Component {
public:
    StringLocale DialogTitle{"Cloud Save"};
    // With the level and the time of the copy.
    StringLocale LoadMessage{
        "There is a newer savegame in the Cloud.\n<color=#FFC923FF>Level {0}, {1}</color>\n"
        "Do you wish to preview it? Loading may take some time."};
    StringLocale LoadConfirm{"Preview"};
    StringLocale LoadRefuse{"Cancel"};
    StringLocale LoadFailedMessage{"Failed to load profile. Try again later by reconnecting to Facebook."};
    StringLocale LoadFailedOK{"OK."};
    StringLocale PreviewModeMessage{
        "Profile loaded in <color=#FFC923FF>Preview Mode</color>. "
        "Do you want to replace your current savegame with this profile?"};
    StringLocale PreviewModeReplace{"Replace"};
    StringLocale PreviewModeAskLater{"Wait"};
    StringLocale PreviewModeCancel{"Cancel"};

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

private:
    void ReturnProfileInfo(bool loggedIn);
    void CheckProfileTime(const Player::CloudInfo* info);
    Routine DoLoad();
    void ShowFailure();
    void ShowReplaceDialog();
    void DoReplace();
    void RemindLater();
    void DoRevert();

    // While a copy is looked at.
    void Subscribe();
    void Unsubscribe();
    static void DisabeSaves(bool& isAllowed) { isAllowed = false; }
    void OnLoaded(Player* player, bool firstLoad);

    // Of the copy that was offered last.
    int levelOnServer = 0;
    RoutineHandle question;
};
