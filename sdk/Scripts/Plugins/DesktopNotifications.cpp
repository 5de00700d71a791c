#include "sdk/Scripts/Plugins/DesktopNotifications.h"

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/device/Program.h"

void DesktopNotifications::Step() {
    std::erase_if(waiting, [](const Notification& notification) {
        if (notification.fireTime > Time::Unix()) return false;
        // What follows the two dashes is never taken for an option.
        if (!Program::Start({"notify-send", "--", notification.title, notification.text}))
            Log::Warning("This system has no program that shows notifications.");
        return true;
    });
}
