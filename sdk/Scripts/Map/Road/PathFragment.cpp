#include "sdk/Scripts/Map/Road/PathFragment.h"

#include "sdk/Scripts/Map/Road/Path.h"

void PathFragment::OnWake() {
    ShowOneCell(Path::Instance());
}
