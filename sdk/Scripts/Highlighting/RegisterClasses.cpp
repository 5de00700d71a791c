#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Highlighting/SelectionHighlight.h"

void RegisterHighlightingClasses() {
    Classes::Add<SelectionHighlight, Component>("SelectionHighlight");
}

void InitHighlightingStatics() {}
