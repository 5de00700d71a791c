#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Reminders that come while the game is in the background.
class PushNotifications {
public:
    struct Message {
        // Of messages with one key only the latest comes.
        std::string Key;
        // Seconds from now.
        std::int64_t TimeLeft = 0;
        std::string MessageTag;
        std::vector<std::string> MessageTagArguments;
        // It comes whatever others have its key.
        bool Critical = false;
    };

    // An entity that has reminders of its own.
    class ISender {
    public:
        virtual ~ISender() = default;
        virtual std::vector<Message> PushMessage() = 0;
    };
};
