#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Static.h"

// The way to the platform's notifications. Without them nothing comes.
class MobileNotificationManager {
public:
    // The delay is in seconds. The platform numbers its messages itself.
    static void SendNotification(std::int64_t delay, const std::string& title, const std::string& message,
                                 int id);
    static void CancelNotifications();
    static bool IsOpenedWithNotification();

private:
    // The channel is registered.
    inline static Static<bool> init;
};
