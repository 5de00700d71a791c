#include "engine/interface/Layout.h"

#include "engine/interface/WidgetTree.h"

void Layout::Rebuild(SceneObject* object) {
    WidgetTree tree;
    tree.Collect(object);
    tree.Arrange();
}
