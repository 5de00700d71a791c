#pragma once

#include "engine/base/Enumeration.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Gives experience, as a rule what lacks to a level.
class TutorialActionGiveExp : public TutorialAction {
public:
    enum class Type { ExactValue, ToLevel, ToNextLevel, ToPercentage, ToExactValue };

    Type GiveType = Type::ToNextLevel;
    int Level = -1;
    // An amount, a share of the level in percent or the experience that the player shall have.
    int GiveExp = 0;
    // Until the bar has shown it.
    bool WaitForAnim = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    int Amount() const;
    void WaitForEnd(int item);
};
template <>
inline constexpr auto enumMembers<TutorialActionGiveExp::Type> = Members<TutorialActionGiveExp::Type>(
    {{"ExactValue", 0}, {"ToLevel", 1}, {"ToNextLevel", 2}, {"ToPercentage", 3}, {"ToExactValue", 4}});
