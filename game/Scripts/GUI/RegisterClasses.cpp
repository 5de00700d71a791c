#include "engine/base/ClassInfo.h"
#include "game/Folders.h"
#include "game/Scripts/GUI/DropContainer.h"
#include "game/Scripts/GUI/DropText.h"
#include "game/Scripts/GUI/MagicButtonAnim.h"
#include "game/Scripts/GUI/NeedPeopleMessages.h"
#include "game/Scripts/GUI/ResourceDropController.h"
#include "game/Scripts/GUI/SpecialOffers.h"
#include "game/Scripts/GUI/TutorialArrow.h"
#include "game/Scripts/GUI/TutorialHand.h"
#include "game/Scripts/GUI/UIActiveQuest.h"
#include "game/Scripts/GUI/UIGiftInterface.h"
#include "game/Scripts/GUI/UIMainInterface.h"
#include "game/Scripts/GUI/UIQuestNotification.h"
#include "game/Scripts/GUI/UiActiveQuestButton.h"

void RegisterWidgetClasses() {
    Classes::Add<DropContainer, Component>("DropContainer");
    Classes::Add<DropResource, Component>("DropResource");
    Classes::Add<DropText, Component>("DropText");
    Classes::Add<MagicButtonAnim, Component>("MagicButtonAnim");
    Classes::Add<NeedPeopleMessages, WindowBase>("NeedPeopleMessages");
    Classes::Add<ResourceDropController, Component>("ResourceDropController");
    Classes::Add<SpawnableUI, Component>("SpawnableUI");
    Classes::Add<SpecialOffers, Component>("SpecialOffers");
    Classes::Add<FloatingElement, SpawnableUI>("FloatingElement");
    Classes::Add<TutorialArrow, FloatingElement>("TutorialArrow");
    Classes::Add<TutorialHand, FloatingElement>("TutorialHand");
    Classes::Add<UIGiftInterface, WindowBase>("UIGiftInterface");
    Classes::Add<UIMainInterface, Component>("UIMainInterface");
    Classes::Add<UIActiveQuest, Component>("UIActiveQuest");
    Classes::Add<UiActiveQuestButton, GUIItem>("UiActiveQuestButton");
    Classes::Add<UIQuestNotification, Component>("UIQuestNotification");
}

void InitWidgetStatics() {}
