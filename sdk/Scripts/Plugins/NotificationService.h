#pragma once

#include <cstdint>
#include <string>

#include "sdk/Scripts/Plugins/PlatformService.h"

// Shows messages of the game while it is in the background.
class NotificationService : public PlatformService<NotificationService> {
public:
    // A kind of messages that the user can switch off.
    struct Channel {
        std::string id;
        std::string name;
        std::string description;
        int importance = 0;
    };
    struct Notification {
        std::string title;
        std::string text;
        std::string smallIcon;
        std::string largeIcon;
        // Seconds since 1970 in Greenwich.
        std::int64_t fireTime = 0;
        std::string channel;
    };

    virtual ~NotificationService() = default;
    virtual void RegisterChannel(const Channel& channel) = 0;
    virtual void Schedule(const Notification& notification) = 0;
    virtual void CancelAll() = 0;
    virtual bool IsOpenedWithNotification() const = 0;
};
