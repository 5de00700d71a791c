#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/ByRoot.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Chooses entities of the town as targets.
class TutorialActionSetTarget : public TutorialAction {
public:
    enum class SortType : std::uint8_t { ByEntity, ByID, ByCategory };
    enum class OrderType : std::uint8_t {
        NoChanged,
        LeftToRight,
        RightToLeft,
        Random,
        Reversed,
        CameraDistance
    };

    // How the data are read: as rows of the table, as identities or as categories.
    SortType Type = SortType::ByEntity;
    std::vector<std::uint16_t> Data{0};
    OrderType Order = OrderType::NoChanged;
    // Chooses again whenever an entity comes or goes, until the root stops or another choice is made.
    bool AutoUpdate = false;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override;

    static void GetTargets(EntityList& targets, SortType type, OrderType order,
                           const std::vector<std::uint16_t>& data);
    static void SortTargets(EntityList& targets, OrderType order);
    static void SortTargets(ObjectList& targets, OrderType order);
    static void InitStatics();

protected:
    void Begin() override;

private:
    static void OnStop(ITutorialStageController* root) { Listeners.Erase(root); }
    static void UpdateTargets();

    inline static Static<ByRoot<Ref<TutorialActionSetTarget>>> Listeners;
};
template <>
inline constexpr auto enumMembers<TutorialActionSetTarget::SortType> =
    Members<TutorialActionSetTarget::SortType>({{"ByEntity", 0}, {"ByID", 1}, {"ByCategory", 2}});
template <>
inline constexpr auto enumMembers<TutorialActionSetTarget::OrderType> =
    Members<TutorialActionSetTarget::OrderType>({{"NoChanged", 0},
                                                 {"LeftToRight", 1},
                                                 {"RightToLeft", 2},
                                                 {"Random", 3},
                                                 {"Reversed", 4},
                                                 {"CameraDistance", 5}});
