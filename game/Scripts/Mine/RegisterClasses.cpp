#include "engine/base/ClassInfo.h"
#include "game/Folders.h"
#include "game/Scripts/Mine/ToolLogic.h"
#include "game/Scripts/Mine/ToolLogicBox.h"
#include "game/Scripts/Mine/ToolLogicHorizontal.h"
#include "game/Scripts/Mine/ToolLogicSingle.h"
#include "game/Scripts/Mine/UIMine.h"
#include "game/Scripts/Mine/UIMineChest.h"
#include "game/Scripts/Mine/UIMineItem.h"
#include "game/Scripts/Mine/UIMineTool.h"
#include "game/Scripts/Mine/UIMineToolAnimation.h"
#include "sdk/Scripts/Tutorial/NamedEvents.h"

void RegisterMineClasses() {
    Classes::Add<EntityMine, EntityRepairable>("EntityMine");
    Classes::Add<EntityMineSettings, Component>("EntityMineSettings");
    Classes::Add<EntityMineSettings::ToolLogic, Object>("ToolLogic");
    Classes::Add<ToolLogicSingle, EntityMineSettings::ToolLogic>("ToolLogicSingle");
    Classes::Add<ToolLogicHorizontal, EntityMineSettings::ToolLogic>("ToolLogicHorizontal");
    Classes::Add<ToolLogicBox, EntityMineSettings::ToolLogic>("ToolLogicBox");

    Classes::Add<UIMine, WindowBase>("UIMine");
    Classes::Add<UIMineTile, Component>("UIMineTile");
    Classes::Add<UIMineItem, Component>("UIMineItem");
    Classes::Add<UIMineChest, UIMineItem>("UIMineChest");
    Classes::Add<UIMineTool, DragItemPrefab>("UIMineTool");
    Classes::Add<UIMineToolAnimation, Component>("UIMineToolAnimation");
    NamedEvents::Add<EntityMine>("OnToolUsed", &EntityMine::OnToolUsed);
}

void InitMineStatics() {}
