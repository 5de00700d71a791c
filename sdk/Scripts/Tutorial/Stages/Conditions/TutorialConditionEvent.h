#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Enumeration.h"
#include "sdk/Scripts/Tools/TypeSerialized.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

// Waits for any event of the game that has a name.
class TutorialConditionEvent : public TutorialCondition {
public:
    enum class EventType { Static, AnyTarget, AllTargets };

    TypeSerialized TargetType;
    std::string EventName;
    // Of the class, of any target, or as often as there are targets.
    EventType Type = EventType::Static;
    std::uint8_t Cost = 2;

    void Fields(FieldVisitor& fields) override;
    int GetCost() const override { return Cost; }

protected:
    void Begin() override;
    void End() override;

private:
    std::vector<Ref<Object>> FindTargets(const ClassInfo& type);
    void Invoked();

    std::vector<Subscription> subscriptions;
    int invokeCount = 0;
};
template <>
inline constexpr auto enumMembers<TutorialConditionEvent::EventType> =
    Members<TutorialConditionEvent::EventType>({{"Static", 0}, {"AnyTarget", 1}, {"AllTargets", 2}});
