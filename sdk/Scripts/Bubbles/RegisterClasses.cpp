#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Bubbles/AreaBubbleCreator.h"
#include "sdk/Scripts/Bubbles/BalloonBubble.h"
#include "sdk/Scripts/Bubbles/BubbleDialog.h"
#include "sdk/Scripts/Bubbles/BubbleNode.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Bubbles/CoinsBubble.h"
#include "sdk/Scripts/Bubbles/ConfirmBubble.h"
#include "sdk/Scripts/Bubbles/CustomerBubbleCreator.h"
#include "sdk/Scripts/Bubbles/HouseBubbleCreator.h"
#include "sdk/Scripts/Bubbles/HouseHintBubble.h"
#include "sdk/Scripts/Bubbles/ItemBubble.h"
#include "sdk/Scripts/Bubbles/ProgressBubble.h"
#include "sdk/Scripts/Bubbles/TextBubble.h"

void RegisterBubbleClasses() {
    Classes::Add<Bubbles, Component>();
    Classes::Add<BubbleNode, Component>();
    Classes::Add<BubbleGroup, Component>();
    Classes::Add<Bubble, Component>();
    Classes::Add<BubbleButton, Bubble>();
    Classes::Add<IconBubble, BubbleButton>();
    Classes::Add<CoinsBubble, BubbleButton>();
    Classes::Add<ProgressBubble, Bubble>();
    Classes::Add<TextBubble, Bubble>();
    Classes::Add<ItemBubble, TextBubble>();
    Classes::Add<HouseHintBubble, Bubble>();
    Classes::Add<ConfirmBubble, Bubble>();
    Classes::Add<BubbleDialog, Bubble>();
    Classes::Add<BalloonBubble, Bubble>();
}

void InitBubbleStatics() {
    HouseBubbleCreator::Init();
    AreaBubbleCreator::Init();
    CustomerBubbleCreator::Init();
}
