#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialConditionPlayCount.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Tutorial/Tutorial.h"
#include "sdk/Scripts/Tutorial/Tutorials.h"

void TutorialConditionPlayCount::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("Target", Target)("Type", Type)("Count", Count);
}

void TutorialConditionPlayCount::Begin() {
    if (!Tutorials::IsPlaying(Target) && CheckCondition(Tutorials::PlayCount(Target))) return Complete();
    Tutorials::OnEnd.Add(this, &TutorialConditionPlayCount::OnTutorial);
}

void TutorialConditionPlayCount::End() {
    Tutorials::OnEnd.Remove(this, &TutorialConditionPlayCount::OnTutorial);
}

void TutorialConditionPlayCount::OnTutorial(Tutorial* tutorial, int count) {
    if (tutorial == Target && CheckCondition(count)) Complete();
}

bool TutorialConditionPlayCount::CheckCondition(int count) const {
    switch (Type) {
        case ConditionType::NotPlayed:
            return count == 0;
        case ConditionType::Played:
            return count > 0;
        case ConditionType::ExactValue:
            return count == Count;
        case ConditionType::MoreThan:
            return count > Count;
        case ConditionType::LessThan:
            return count < Count;
    }
    return false;
}
