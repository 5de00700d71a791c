#include "sdk/Scripts/Road/RoadFragment.h"

#include "sdk/Scripts/Road/Path.h"
#include "sdk/Scripts/Road/TheRoad.h"

namespace {

void Show(RoadBase& piece, const RoadBase* network) {
    piece.Init(std::vector<Vector2>{{}});
    if (network) piece.ReBuild(true, network->Settings);
}

}  // namespace

void RoadFragment::OnWake() {
    Show(*this, TheRoad::Instance());
}

void PathFragment::OnWake() {
    Show(*this, Path::Instance());
}
