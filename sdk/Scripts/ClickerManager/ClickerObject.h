#pragma once

#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Game/IClickable.h"

class ClickerArea;
class PrefabGroup;
struct ClickerObjectInfo;

// A clicker that appears in an area by itself.
class ClickerObject : public ClickerObjectBase, public IClickable {
public:
    inline static Static<Event<ClickerObject*>> OnSpawn;
    // After a tap that counted.
    inline static Static<Event<ClickerObject*>> OnCollect;
    Event<> OnCollectThis;
    // All that are enabled.
    inline static Static<std::vector<Ref<ClickerObject>>> Existing;

    bool ClickableForOtherPlayer = false;
    PrefabGroup* Group = nullptr;
    const ClickerObjectInfo* Info = nullptr;
    Ref<ClickerArea> Area;
    Bounds SpawnArea;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;
    using ClickerObjectBase::Init;
    void Init(PrefabGroup* group, const ClickerObjectInfo* info, ClickerArea* area, const Bounds& spawnArea);
    void OnTap() override;
    // Whether the tap counted.
    bool Collect();
};
