#pragma once

#include <utility>

#include "engine/base/Static.h"
#include "sdk/Scripts/Highlighting/TiledAreaBase.h"

class Area;

// The outline of the area that the player has chosen.
class AreaHighlight : public TiledAreaBase {
public:
    static Ref<AreaHighlight> instance() { return current; }
    void OnWake() override;
    // Outlines of areas are kept, so that the next time they are there at once.
    void ShowHighlight(const Area* area);
    void ShowHighlight(const Nodes& nodes);
    void HideHighlight();

protected:
    void MeshCalculated(const MeshLink& mesh) override;
    void SwitchMeshes(MeshLink mesh, MeshLink previous) override;

private:
    void ClearCache(const Area* area);
    static Routine FadeIn(Ref<MeshRenderer> shown);
    static Routine FadeOut(Ref<MeshRenderer> copy);

    static constexpr std::size_t cacheSize = 5;
    inline static Instance<AreaHighlight> current;
    // The oldest first.
    std::vector<std::pair<Ref<const Area>, MeshLink>> areaMeshes;
    // Whose outline is in the making.
    Ref<const Area> currentlyApplied;
    RoutineHandle fadingIn;
};
