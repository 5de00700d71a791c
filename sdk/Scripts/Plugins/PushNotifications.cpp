#include "sdk/Scripts/Plugins/PushNotifications.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Config/CurrentBundle.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Plugins/MobileNotificationManager.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr std::int64_t hour = 3600;
constexpr std::int64_t day = 24 * hour;

std::string CategoryName(EntityCategory category) {
    const EntityDatabase::CategorySettings* settings = EntityDatabase::instance()->GetSettings(category);
    return settings ? std::string(NameOf(settings->category)) : "";
}

}  // namespace

void PushNotifications::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("minFirstDelay", minFirstDelay)("minPushInterval", minPushInterval)("dailyPushes", dailyPushes);
    fields("catToPush", catToPush)("useSilentHours", useSilentHours)("silentHoursFrom", silentHoursFrom);
    fields("silentHoursTo", silentHoursTo)("safeTime", safeTime);
}

void PushNotifications::Start() {
    MobileNotificationManager::CancelNotifications();
}

void PushNotifications::OnPause(bool paused) {
    if (paused) {
        GenPushes();
    } else {
        MobileNotificationManager::CancelNotifications();
    }
}

void PushNotifications::GenPushes() {
    MobileNotificationManager::CancelNotifications();
    states.clear();
    if (!Player::Current()) return;
    PushJobs();
    PushDaily();
    std::vector<Message> others;
    GetNotifications(others);
    NotificationPush(others);
    for (auto& [key, state] : states) LeaveSilentHours(state);
    Schedule();
}

// ---- What there is to tell ----

void PushNotifications::PushJobs() {
    if (catToPush.empty()) {
        for (const EnumMember& member : enumMembers<EntityCategory>) {
            std::string key = "NOTIF_" + CategoryName(EntityCategory(member.value));
            catToPush.resize(std::max(catToPush.size(), std::size_t(member.value) + 1));
            if (Language::Has(key)) catToPush[std::size_t(member.value)] = key;
        }
    }
    for (const Ref<EntityBase>& entity : Player::Current()->Entities->GetEntities()) {
        if (auto* sender = dynamic_cast<ISender*>(entity.Get())) {
            NotificationPush(sender->PushMessage());
            continue;
        }
        const EntityCategory category = entity->EntityData()->Category();
        auto queue = entity->GetData<ComponentJobQueueData>();
        if (std::size_t(category) >= catToPush.size() || catToPush[std::size_t(category)].empty() || !queue ||
            !queue->GotJob())
            continue;
        // While the player visits a friend, what is done at home waits for him.
        const std::int64_t left = queue->GetCurrentJob()->endingTime - Clocks::time;
        if (left > 0) NotificationPush(CategoryName(category), left, catToPush[std::size_t(category)], {});
    }
}

void PushNotifications::PushDaily() {
    const int now = Clocks::HourOf(Clocks::time);
    std::int64_t first = day;
    if (useSilentHours && IsHourInSilentZone(now)) {
        first = Clocks::time / day * day + safeTime * hour - Clocks::time;
        if (now >= silentHoursFrom && silentHoursTo < silentHoursFrom) first += day;
    }
    for (std::size_t i = 0; i < dailyPushes.size(); ++i)
        NotificationPush(first + day * std::int64_t(i), dailyPushes[i], {});
}

void PushNotifications::NotificationPush(const std::vector<Message>& messages) {
    for (const Message& message : messages) {
        if (message.Critical) {
            NotificationPush(message.TimeLeft, message.MessageTag, message.MessageTagArguments);
        } else {
            NotificationPush(message.Key, message.TimeLeft, message.MessageTag, message.MessageTagArguments);
        }
    }
}

bool PushNotifications::NotificationPush(const std::string& key, std::int64_t seconds, const std::string& tag,
                                         const std::vector<std::string>& arguments) {
    auto planned = states.find(key);
    if (planned != states.end() && planned->second.TimeTillEvent >= seconds) return false;
    states[key] = {seconds, Language::Get(tag, arguments)};
    return true;
}

void PushNotifications::NotificationPush(std::int64_t seconds, const std::string& tag,
                                         const std::vector<std::string>& arguments) {
    states[std::to_string(keylessCounter++)] = {seconds, Language::Get(tag, arguments)};
}

// ---- When it is told ----

bool PushNotifications::IsHourInSilentZone(int wanted) const {
    if (wanted < silentHoursTo) return silentHoursTo < silentHoursFrom || wanted >= silentHoursFrom;
    return silentHoursTo < silentHoursFrom && wanted >= silentHoursFrom;
}

void PushNotifications::LeaveSilentHours(TimeState& state) const {
    const std::int64_t time = Clocks::time + state.TimeTillEvent;
    if (!useSilentHours || !IsHourInSilentZone(Clocks::HourOf(time))) return;
    const bool isNextDay = Clocks::HourOf(time) >= silentHoursTo;
    state.TimeTillEvent = (time / day + isNextDay) * day + silentHoursTo * hour - Clocks::time;
}

void PushNotifications::Schedule() {
    std::vector<TimeState> sorted;
    for (const auto& [key, state] : states) sorted.push_back(state);
    std::ranges::stable_sort(sorted, {}, &TimeState::TimeTillEvent);
    states.clear();
    keylessCounter = 0;

    const TimeState* pending = nullptr;
    std::int64_t last = 0;
    int id = 1;
    for (const TimeState& state : sorted) {
        if (last == 0 && pending && state.TimeTillEvent > minFirstDelay) {
            SetNotif(*pending, id++);
            last = state.TimeTillEvent;
        }
        if (state.TimeTillEvent - last > minPushInterval) {
            SetNotif(state, id++);
            last = state.TimeTillEvent;
        } else {
            pending = &state;
        }
    }
}

void PushNotifications::SetNotif(const TimeState& state, int id) {
    MobileNotificationManager::SendNotification(state.TimeTillEvent, CurrentBundle::name(), state.Message,
                                                id);
}
