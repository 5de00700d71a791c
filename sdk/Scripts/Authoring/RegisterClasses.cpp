#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Authoring/MeshCombiner.h"
#include "sdk/Scripts/Authoring/MeshDivider.h"
#include "sdk/Scripts/Authoring/MeshMerger.h"
#include "sdk/Scripts/Authoring/MeshSorter.h"
#include "sdk/Scripts/Authoring/ProjectObjects.h"
#include "sdk/Scripts/Authoring/RemoveEmptyRenderers.h"
#include "sdk/Scripts/Authoring/SetMaterialText.h"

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
