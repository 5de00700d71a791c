#pragma once

#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/scene/Component.h"

class Area;

// Fences and rocks at the edge of land: they are there as long as one of the areas is closed, or can be
// opened.
class AreaBorder : public Component {
public:
    enum class ShowMode { ShowWhenClosed, ShowWhenOpenable };

    std::vector<Ref<Area>> Dependencies;
    ShowMode Mode = ShowMode::ShowWhenClosed;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Check(bool = false);
};
template <>
inline constexpr auto enumMembers<AreaBorder::ShowMode> =
    Members<AreaBorder::ShowMode>({{"ShowWhenClosed", 0}, {"ShowWhenOpenable", 1}});
