#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Highlighting/AreaHighlight.h"
#include "sdk/Scripts/Highlighting/CollisionHighlight.h"
#include "sdk/Scripts/Highlighting/SelectionHighlight.h"
#include "sdk/Scripts/Highlighting/TiledArea.h"

void RegisterHighlightingClasses() {
    Classes::Add<SelectionHighlight, Component>("SelectionHighlight");
    Classes::Add<TiledGrid, Component>("TiledGrid");
    Classes::Add<TiledAreaBase, TiledGrid>("TiledAreaBase");
    Classes::Add<TiledArea, TiledAreaBase>("TiledArea");
    Classes::Add<AreaHighlight, TiledAreaBase>("AreaHighlight");
    Classes::Add<CollisionHighlight, Component>("CollisionHighlight");
}

void InitHighlightingStatics() {}
