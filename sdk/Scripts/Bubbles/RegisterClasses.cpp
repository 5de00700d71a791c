#include "engine/base/ClassInfo.h"
#include "engine/interface/PointerEvents.h"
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
    Classes::Add<Bubbles, Component>("Bubbles");
    Classes::Add<BubbleNode, Component>("BubbleNode");
    Classes::Add<BubbleGroup, Component>("BubbleGroup");
    Classes::Add<Bubble, Component>("Bubble");
    Classes::Add<BubbleButton, Bubble>("BubbleButton");
    Classes::Add<IconBubble, BubbleButton>("IconBubble");
    Classes::Add<CoinsBubble, BubbleButton>("CoinsBubble");
    Classes::Add<ProgressBubble, Bubble>("ProgressBubble");
    Classes::Add<TextBubble, Bubble>("TextBubble");
    Classes::Add<ItemBubble, TextBubble>("ItemBubble");
    Classes::Add<HouseHintBubble, Bubble>("HouseHintBubble");
    Classes::Add<ConfirmBubble, Bubble>("ConfirmBubble");
    Classes::Add<BubbleDialog, Bubble>("BubbleDialog");
    Classes::Add<BalloonBubble, Bubble>("BalloonBubble");
}

void InitBubbleStatics() {
    HouseBubbleCreator::Init();
    AreaBubbleCreator::Init();
    CustomerBubbleCreator::Init();
}
