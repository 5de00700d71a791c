#include "sdk/Scripts/Tools/Delegates.h"

void Delegates::Test() {
    std::vector<Action> actions;
    actions.swap(Acts);
    for (const Action& action : actions) action();
}
