#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Enumeration.h"
#include "sdk/Scripts/Entities/Components/EntityJob.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class ComponentJobQueueData;
class EntityBase;

// Waits until the targets work, or have something ready, or don't.
class TutorialConditionJobCheck : public TutorialCondition {
public:
    enum class CheckType : std::uint8_t { No, Yes, Any };

    CheckType GotJob = CheckType::Yes;
    CheckType GotDrop = CheckType::Any;
    // Of the targets.
    bool OneIsEnough = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    void Check();
    void OnJob(ComponentJobQueueData*, SharedJob) { Check(); }
    void OnDrop(ComponentJobQueueData*) { Check(); }
    void OnDestroyed(EntityBase* entity, bool isTownClosing);

    std::vector<Ref<ComponentJobQueueData>> targetedJobs;
};
template <>
inline constexpr auto enumMembers<TutorialConditionJobCheck::CheckType> =
    Members<TutorialConditionJobCheck::CheckType>({{"No", 0}, {"Yes", 1}, {"Any", 2}});
