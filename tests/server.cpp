// Starts the stand-in server by hand; the README tells what for.
#include <cstdio>

#include "tests/StandInServer.h"

int main() {
    BuildSettings::Open("content/settings.txt");
    StandInServer server(8080);
    std::printf("Put these lines into content/settings.txt and start the game. Return ends the server.\n\n%s",
                server.Settings().c_str());
    std::getchar();
}
