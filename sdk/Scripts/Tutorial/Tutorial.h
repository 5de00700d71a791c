#pragma once

#include "engine/base/Enumeration.h"
#include "sdk/Scripts/Tutorial/TutorialBase.h"

class Player;

// A lesson. It is counted how often it began, it may begin by itself when the town has loaded, and while it
// plays, the game isn't saved: who comes back after a crash finds town and lesson as they were before it.
class Tutorial final : public TutorialBase {
public:
    enum class AutoStartType { None, EveryTime, Once };

    // Under which its count is saved.
    std::string SavegameKey;
    AutoStartType AutoStart = AutoStartType::None;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    // Begins if it may begin by itself.
    void TryBegin();
    void OnLoad(Player* player, bool isFirstLoad);
    bool IsPlaying() const override;
    void SetIsWeak(bool value) override;

protected:
    void OnBegin() override;
    void OnStop() override;
};
template <>
inline constexpr auto enumMembers<Tutorial::AutoStartType> =
    Members<Tutorial::AutoStartType>({{"None", 0}, {"EveryTime", 1}, {"Once", 2}});
