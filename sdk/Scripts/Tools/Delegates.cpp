#include "sdk/Scripts/Tools/Delegates.h"

#include <utility>

std::vector<Delegates::Action> Delegates::Acts;

void Delegates::Test() {
    for (const Action& action : std::exchange(Acts, {})) action();
}
