// Starts the stand-in server by hand; the README tells what for.
#include <iostream>

#include "tests/StandInServer.h"

int main() {
    BuildSettings::Open("content/settings.txt");
    StandInServer server(8080);
    std::cout << "Put these lines at the end of content/settings.txt and start the game. Return ends the "
                 "server.\n\n"
              << server.Settings() << std::flush;
    std::cin.get();
}
