#pragma once

#include <memory>
#include <vector>

#include "game/Scripts/GUI/Windows/Achievements/AchievementLine.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class PooledScrollPanel;

// All achievements; those whose reward waits come first. Taking one closes the window.
class UIAchievementInterface : public WindowBase {
public:
    Ref<Button> closeButton;
    // Levels that were reached, of all.
    Ref<Label> doneCount;
    Ref<PooledScrollPanel> achievementsPool;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void ShowAll();
    // The achievement's row; it is only scrolled to when that is wanted.
    AchievementLine* GetLine(const Achievement* achievement, bool autoScroll);

protected:
    bool TryOpen() override;
    void OnOpen() override;

private:
    std::vector<std::shared_ptr<AchievementLine::Info>> sortedList;
};
