#pragma once

#include <string>

// Where the game server is and how requests to it are signed; the values come from the build settings.
class ServerConfig {
public:
    // Seconds that a downloaded file may take.
    static constexpr int LOADING_TIMEOUT = 10;

    // The base address, with a separator at its end. Empty where there is no server, and none is asked then.
    static const std::string& uServer();
    // Where every request goes.
    static std::string profileURL();
    // The secret part of every signature.
    static const std::string& Sole();
};
