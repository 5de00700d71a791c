#include "sdk/Scripts/Road/RoadFragment.h"

#include "sdk/Scripts/Road/TheRoad.h"

void RoadFragment::OnWake() {
    ShowOneCell(TheRoad::Instance());
}
