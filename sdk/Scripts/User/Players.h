#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Player;

// Shows the towns of friends in the scene of the user's own one, and brings the user home again.
class Players : public Component {
public:
    // Whose town is shown or on its way in; none after a visit that failed.
    static Player* ActiveOrLoading();
    // Both do nothing while another switch is under way.
    static void LoadFriend(const std::string& id, const std::string& name = {});
    static void ReturnHome();

    void OnWake() override;

private:
    static void Switch(Player* next, const std::string& userId);
    static void OnBeforeLoad(Player* player, bool firstLoad);
    static void Unload();
    static Routine WaitForLoad(RoutineHandle loadingRoutine);
};
