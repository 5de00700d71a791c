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
    Classes::Add<DropContainer, Component>();
    Classes::Add<DropResource, Component>();
    Classes::Add<DropText, Component>();
    Classes::Add<MagicButtonAnim, Component>();
    Classes::Add<NeedPeopleMessages, WindowBase>();
    Classes::Add<ResourceDropController, Component>();
    Classes::Add<SpawnableUI, Component>();
    Classes::Add<SpecialOffers, Component>();
    Classes::Add<FloatingElement, SpawnableUI>();
    Classes::Add<TutorialArrow, FloatingElement>();
    Classes::Add<TutorialHand, FloatingElement>();
    Classes::Add<UIGiftInterface, WindowBase>();
    Classes::Add<UIMainInterface, Component>();
    Classes::Add<UIActiveQuest, Component>();
    Classes::Add<UiActiveQuestButton, GUIItem>();
    Classes::Add<UIQuestNotification, Component>();
}
