#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include <cstdlib>

#include "engine/device/BuildSettings.h"

int main(int count, char** arguments) {
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    BuildSettings::Open("content/settings.txt");
    return doctest::Context(count, arguments).run();
}
