#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "engine/base/LogWatch.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Player;

// Sends the errors of the game to the log server, for as long as that wants them. Without a server's address
// it does nothing.
class Statistics : public Component {
public:
    // Nothing was saved when the game began.
    inline static Static<bool> FirstSession;
    // Told whether reports are sent, once the server has answered.
    inline static Static<std::function<void(bool)>> OnFirstWave;

    // How far the first start of the game on this device has come.
    static void PreloaderPhase(int phase, int subPhase = 0);

    void OnWake() override;
    void OnEnabled() override;
    void OnPause(bool paused) override;
    void OnDestroy() override;

    void LevelUp(int level);

private:
    void SubscribeHandle();
    void UnsubscribeSysLog();
    Routine RequestAddress();
    void HandleLog(const std::string& log, const std::string& trace, LogType type);
    void StoreLog(const std::string& log, const std::string& trace, LogType type);
    Routine UploadSysLog();
    Routine SendData(std::string data);
    void OnLevelUp(Player* player);

    inline static Instance<Statistics> instance;
    inline static Static<std::int64_t> pauseTime;
    // The last step of the first start.
    inline static Static<std::string> exLoadEvent;
    // Hears the log.
    inline static Static<std::shared_ptr<void>> _handeled;
    // What waits for the address, or for its turn.
    inline static Static<std::deque<std::string>> Cache;

    // Where the server wants the reports.
    std::string _sysurl;
    RoutineHandle uploading;
};
