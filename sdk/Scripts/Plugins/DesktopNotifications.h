#pragma once

#include <vector>

#include "sdk/Scripts/Plugins/NotificationService.h"

// Notifications of the desktop. They come as long as the game runs, minimised or not.
class DesktopNotifications : public NotificationService {
public:
    DesktopNotifications() { Use(this); }
    ~DesktopNotifications() override { Use(nullptr); }

    void RegisterChannel(const Channel&) override {}
    void Schedule(const Notification& notification) override { waiting.push_back(notification); }
    void CancelAll() override { waiting.clear(); }
    bool IsOpenedWithNotification() const override { return false; }
    // Once a frame: shows what is due.
    void Step();

private:
    std::vector<Notification> waiting;
};
