#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Authoring/MeshTools.h"
#include "sdk/Scripts/Authoring/ObjectTools.h"

void RegisterAuthoringClasses() {
    Classes::Add<ContentTool, Component>("ContentTool");
    Classes::Add<MeshCombiner, ContentTool>("MeshCombiner");
    Classes::Add<MeshDivider, ContentTool>("MeshDivider");
    Classes::Add<MeshMerger, ContentTool>("MeshMerger");
    Classes::Add<MeshSorter, ContentTool>("MeshSorter");
    Classes::Add<ProjectObjects, ContentTool>("ProjectObjects");
    Classes::Add<RemoveEmptyRenderers, ContentTool>("RemoveEmptyRenderers");
    Classes::Add<SetMaterialText, ContentTool>("SetMaterialText");
}
