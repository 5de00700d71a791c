#include "sdk/Scripts/Plugins/MobileNotificationManager.h"

#include "engine/base/Time.h"
#include "sdk/Scripts/Plugins/NotificationService.h"

namespace {
const NotificationService::Channel channel{"default_channel", "Default Channel", "For Generic notifications",
                                           3};
}

void MobileNotificationManager::SendNotification(std::int64_t delay, const std::string& title,
                                                 const std::string& message, int) {
    NotificationService* service = NotificationService::Get();
    if (!service) return;
    if (!init) service->RegisterChannel(channel);
    init = true;
    service->Schedule({title, message, "small", "large", Time::Unix() + delay, channel.id});
}

void MobileNotificationManager::CancelNotifications() {
    if (NotificationService* service = NotificationService::Get()) service->CancelAll();
}

bool MobileNotificationManager::IsOpenedWithNotification() {
    NotificationService* service = NotificationService::Get();
    return service && service->IsOpenedWithNotification();
}
