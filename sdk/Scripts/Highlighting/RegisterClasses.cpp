#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Highlighting/AreaHighlight.h"
#include "sdk/Scripts/Highlighting/CollisionHighlight.h"
#include "sdk/Scripts/Highlighting/SelectionHighlight.h"
#include "sdk/Scripts/Highlighting/TiledArea.h"

void RegisterHighlightingClasses() {
    Classes::Add<SelectionHighlight, Component>("SelectionHighlight");
    Classes::Add<TiledGrid, Component>("TiledGrid");
    Classes::Add<TiledArea, TiledGrid>("TiledArea");
    Classes::Add<AreaHighlight, TiledGrid>("AreaHighlight");
    Classes::Add<CollisionHighlight, Component>("CollisionHighlight");
}

void InitHighlightingStatics() {}
