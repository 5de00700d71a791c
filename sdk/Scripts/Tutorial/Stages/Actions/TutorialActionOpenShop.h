#pragma once

#include "engine/base/Enumeration.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Opens the shop where it was, or at a category or building.
class TutorialActionOpenShop : public TutorialAction {
public:
    enum class Type { Normal, Entity, Category };

    Type targetType = Type::Normal;
    int targetIndex = 0;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
template <>
inline constexpr auto enumMembers<TutorialActionOpenShop::Type> =
    Members<TutorialActionOpenShop::Type>({{"Normal", 0}, {"Entity", 1}, {"Category", 2}});
