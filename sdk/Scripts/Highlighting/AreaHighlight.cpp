#include "sdk/Scripts/Highlighting/AreaHighlight.h"

void AreaHighlight::OnWake() {
    TiledGrid::OnWake();
    current.TakeLatest(this);
}
