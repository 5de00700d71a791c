#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"

// Reminders that come while the game is in the background. They are planned anew each time it goes there.
class PushNotifications : public Component {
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

    struct TimeState {
        // Seconds from now.
        std::int64_t TimeTillEvent = 0;
        std::string Message;
    };

    // Whoever has more to say adds it to the list.
    inline static Static<Event<std::vector<Message>&>> GetNotifications;

    // Seconds until the first reminder that may come alone, and between two of them.
    int minFirstDelay = 1200;
    int minPushInterval = 14400;
    // Texts, one for each day.
    std::vector<std::string> dailyPushes;
    // By category of buildings; made from the texts there are when it is empty.
    std::vector<std::string> catToPush;
    // Hours in which nothing comes, also over midnight.
    bool useSilentHours = false;
    int silentHoursFrom = 23;
    int silentHoursTo = 9;
    // When the daily reminders come if the player leaves in the silent hours.
    int safeTime = 17;

    void Fields(FieldVisitor& fields) override;
    void Start() override;
    void OnPause(bool paused) override;

    void GenPushes();
    bool IsHourInSilentZone(int hour) const;

private:
    void NotificationPush(const std::vector<Message>& messages);
    // False when a later one has the key.
    bool NotificationPush(const std::string& key, std::int64_t seconds, const std::string& tag,
                          const std::vector<std::string>& arguments);
    void NotificationPush(std::int64_t seconds, const std::string& tag,
                          const std::vector<std::string>& arguments);
    void PushJobs();
    void PushDaily();
    void LeaveSilentHours(TimeState& state) const;
    void Schedule();
    void SetNotif(const TimeState& state, int id);

    OrderedMap<std::string, TimeState> states;
    std::uint32_t keylessCounter = 0;
};
