#include <doctest/doctest.h>

#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Plugins/DesktopNotifications.h"
#include "sdk/Scripts/Plugins/NotificationService.h"
#include "sdk/Scripts/Plugins/PushNotifications.h"
#include "tests/TestProgram.h"
#include "tests/game/TestTown.h"

namespace {

struct ScriptedNotifications : NotificationService {
    ScriptedNotifications() { Use(this); }
    ~ScriptedNotifications() override { Use(nullptr); }

    void RegisterChannel(const Channel&) override { ++channels; }
    void Schedule(const Notification& notification) override { planned.push_back(notification); }
    void CancelAll() override { planned.clear(); }
    bool IsOpenedWithNotification() const override { return false; }

    int channels = 0;
    std::vector<Notification> planned;
};

struct Sleeper : ScriptedNotifications, TestTown {
    Sleeper() { reminders->dailyPushes.clear(); }
    // When the messages come that are this far away, seconds from now.
    std::vector<int> Plan(std::vector<int> seconds) {
        auto tell = PushNotifications::GetNotifications.Subscribe(
            [&](std::vector<PushNotifications::Message>& messages) {
                for (int left : seconds) messages.push_back({"", left, "bank", {}, true});
            });
        reminders->GenPushes();
        std::vector<int> times;
        for (const Notification& notification : planned)
            times.push_back(int(notification.fireTime - Time::Unix()));
        return times;
    }
    void SetHour(double hour) {
        Time::SetUnix(1'750'032'000 + hour * 3600);  // a midnight
        Frames(1, 0);
    }

    Ref<PushNotifications> reminders = Scenes::FindComponent<PushNotifications>();
};

using Times = std::vector<int>;

}  // namespace

TEST_CASE_FIXTURE(Sleeper, "Reminders keep their distance, and the night") {
    SetHour(0);
    // Nothing of the town's own.
    reminders->catToPush.resize(1);
    reminders->useSilentHours = false;
    CHECK(Plan({100, 2000, 20000, 30000, 50000}) == Times{100, 20000, 50000});
    CHECK(Plan({100, 500, 900, 2000}) == Times{900});
    CHECK(Plan({3000}) == Times{});
    CHECK(Plan({20000}) == Times{20000});
    CHECK(channels == 1);

    reminders->useSilentHours = true;
    reminders->dailyPushes = {"daily_push_1", "daily_push_2"};
    SetHour(23.5);
    const int hour = 3600;
    // What ends at two comes at nine; the daily ones at five in the afternoon.
    CHECK(Plan({5 * hour / 2}) == Times{19 * hour / 2, 35 * hour / 2, 83 * hour / 2});
}

TEST_CASE_FIXTURE(Sleeper, "The minimised game tells when the goods are ready, once for all factories") {
    SetHour(12);
    auto factories = Player::Current()->Entities->GetEntities(EntityCategory::Factory);
    REQUIRE(factories.size() >= 2);
    for (int i = 0; i < 2; ++i)
        REQUIRE(factories[std::size_t(i)]->GetData<ComponentJobQueueData>()->AddJob(20'000 - 4000 * i));
    // The other buildings of the town have nothing to say here.
    reminders->GenPushes();
    for (std::size_t i = 0; i < reminders->catToPush.size(); ++i) {
        if (i != std::size_t(EntityCategory::Factory)) reminders->catToPush[i].clear();
    }
    Frame::SendPause(true);
    REQUIRE(planned.size() == 1);
    CHECK(planned[0].text == "The goods are ready. Come and take them!");
    CHECK(planned[0].fireTime == Time::Unix() + 20'000);
    Frame::SendPause(false);
    CHECK(planned.empty());
}

TEST_CASE_FIXTURE(Sleeper, "At a friend's nobody is reminded of goods that are ready already") {
    SetHour(12);
    auto factory = Player::Current()->Entities->GetEntities(EntityCategory::Factory).at(0);
    REQUIRE(factory->GetData<ComponentJobQueueData>()->AddJob(300));
    ServerDataTransfer::SaveDataOnPref("42", {{"en", "{}"}, {"lvl", "3"}}, "42");
    Players::LoadFriend("42", "Ann");
    Frames(300);
    REQUIRE_FALSE(Player::Active()->IsCurrent());
    SetHour(13);
    CHECK(Plan({20'000}) == Times{20'000});
}

TEST_CASE_FIXTURE(TestProfile, "The desktop gets the words of a reminder as they are") {
    TestProgram program(folder, "notify-send");
    Time::SetUnix(1000);
    DesktopNotifications desktop;
    desktop.Schedule({"--help", "$(touch /tmp/x); \"it's\" ready", "", "", 1010, ""});
    desktop.Step();
    CHECK_FALSE(program.WasStarted());
    Time::SetUnix(1010);
    desktop.Step();
    CHECK(program.Words() == "--|--help|$(touch /tmp/x); \"it's\" ready|");
    Time::UseSystemClock();
}
