#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Player;

// Switches between the user's own town and those of friends; the same scene shows them all.
class Players : public Component {
public:
    // Whose town is shown or on its way in; none after a failed visit.
    static Player* ActiveOrLoading();
    // Both do nothing while a switch is under way.
    static void LoadFriend(const std::string& id, const std::string& name = {});
    static void ReturnHome();

    void Awake() override;
    static void InitStatics();

private:
    static void OnBeforeLoad(Player* player, bool firstLoad);
    static void Unload();
    static void BeginSwitch(Player* to, const std::string& userId);
    static Routine WaitForLoad(RoutineHandle loading);
};
