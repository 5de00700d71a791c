/*
 * Makes the authoring tools known to Classes, each together with its direct base. ContentTool is
 * entered first, ahead of the tools that name it as theirs.
 */
#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Authoring/MeshCombiner.h"
#include "sdk/Scripts/Authoring/MeshDivider.h"
#include "sdk/Scripts/Authoring/MeshMerger.h"
#include "sdk/Scripts/Authoring/MeshSorter.h"
#include "sdk/Scripts/Authoring/ProjectObjects.h"
#include "sdk/Scripts/Authoring/RemoveEmptyRenderers.h"
#include "sdk/Scripts/Authoring/SetMaterialText.h"

// A new tool needs a line of its own here, besides its header above.
void RegisterAuthoringClasses() {
    Classes::Add<ContentTool, Component>();
    Classes::Add<MeshCombiner, ContentTool>();
    Classes::Add<MeshDivider, ContentTool>();
    Classes::Add<MeshMerger, ContentTool>();
    Classes::Add<MeshSorter, ContentTool>();
    Classes::Add<ProjectObjects, ContentTool>();
    Classes::Add<RemoveEmptyRenderers, ContentTool>();
    Classes::Add<SetMaterialText, ContentTool>();
}
