#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Highlighting/AreaHighlight.h"
#include "sdk/Scripts/Highlighting/CollisionHighlight.h"
#include "sdk/Scripts/Highlighting/SelectionHighlight.h"
#include "sdk/Scripts/Highlighting/TiledArea.h"

void RegisterHighlightingClasses() {
    Classes::Add<SelectionHighlight, Component>();
    Classes::Add<TiledGrid, Component>();
    Classes::Add<TiledAreaBase, TiledGrid>();
    Classes::Add<TiledArea, TiledAreaBase>();
    Classes::Add<AreaHighlight, TiledAreaBase>();
    Classes::Add<CollisionHighlight, Component>();
}
