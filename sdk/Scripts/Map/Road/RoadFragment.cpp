#include "sdk/Scripts/Map/Road/RoadFragment.h"

#include "sdk/Scripts/Map/Road/TheRoad.h"

void RoadFragment::OnWake() {
    ShowOneCell(TheRoad::Instance());
}
