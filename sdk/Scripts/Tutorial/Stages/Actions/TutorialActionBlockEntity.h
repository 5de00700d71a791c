#pragma once

#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/ByRoot.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class ComponentMapObjectData;

// Decides whether the targets can be tapped, until the root stops.
class TutorialActionBlockEntity : public TutorialAction {
public:
    enum class Mode { Block, Unblock, Clear };

    Mode BlockMode = Mode::Block;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;

private:
    using DataList = std::vector<Ref<ComponentMapObjectData>>;
    static void OnStop(ITutorialStageController* root);

    inline static Static<ByRoot<DataList>> Maps;
};
template <>
inline constexpr auto enumMembers<TutorialActionBlockEntity::Mode> =
    Members<TutorialActionBlockEntity::Mode>({{"Block", 0}, {"Unblock", 1}, {"Clear", 2}});
