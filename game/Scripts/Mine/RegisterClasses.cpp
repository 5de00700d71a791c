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
    Classes::Add<EntityMine, EntityRepairable>();
    Classes::Add<EntityMineSettings, Component>();
    Classes::Add<EntityMineSettings::ToolLogic, Object>();
    Classes::Add<ToolLogicSingle, EntityMineSettings::ToolLogic>();
    Classes::Add<ToolLogicHorizontal, EntityMineSettings::ToolLogic>();
    Classes::Add<ToolLogicBox, EntityMineSettings::ToolLogic>();

    Classes::Add<UIMine, WindowBase>();
    Classes::Add<UIMineTile, Component>();
    Classes::Add<UIMineItem, Component>();
    Classes::Add<UIMineChest, UIMineItem>();
    Classes::Add<UIMineTool, DragItemPrefab>();
    Classes::Add<UIMineToolAnimation, Component>();
    NamedEvents::Add<EntityMine>("OnToolUsed", &EntityMine::OnToolUsed);
}
