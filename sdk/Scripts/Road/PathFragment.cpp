#include "sdk/Scripts/Road/PathFragment.h"

#include "sdk/Scripts/Road/Path.h"

void PathFragment::OnWake() {
    ShowOneCell(Path::Instance());
}
