#pragma once

#include <cstdint>

#include "engine/base/Enumeration.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class Tutorial;

// Waits until another lesson was played so many times.
class TutorialConditionPlayCount : public TutorialCondition {
public:
    enum class ConditionType { NotPlayed, Played, ExactValue, MoreThan, LessThan };

    Ref<Tutorial> Target;
    ConditionType Type = ConditionType::NotPlayed;
    std::int16_t Count = 0;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    bool CheckCondition(int count) const;
    void OnTutorial(Tutorial* tutorial, int count);
};
template <>
inline constexpr auto enumMembers<TutorialConditionPlayCount::ConditionType> =
    Members<TutorialConditionPlayCount::ConditionType>(
        {{"NotPlayed", 0}, {"Played", 1}, {"ExactValue", 2}, {"MoreThan", 3}, {"LessThan", 4}});
