#pragma once

#include <array>
#include <string>

#include "engine/base/Enumeration.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/ByRoot.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Puts targets aside and takes them up again.
class TutorialActionTargetsStore : public TutorialAction {
public:
    enum class StoreAction { Replace, Add, Clear, Load };
    struct StoredData {
        EntityList Entities;
        ObjectList UI;
    };
    static constexpr int StoreSize = 5;
    using Slots = std::array<StoredData, StoreSize>;

    int Slot = 0;
    StoreAction Action = StoreAction::Replace;
    // Shared by all lessons. The own store lasts until the root stops.
    bool UseGlobalStorage = false;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override;

protected:
    void Begin() override;

private:
    static void OnOwnerStopped(ITutorialStageController* root) { Store.Erase(root); }

    inline static Static<ByRoot<Slots>> Store;
    inline static Static<Slots> GlobalStore;
};
template <>
inline constexpr auto enumMembers<TutorialActionTargetsStore::StoreAction> =
    Members<TutorialActionTargetsStore::StoreAction>({{"Replace", 0}, {"Add", 1}, {"Clear", 2}, {"Load", 3}});
