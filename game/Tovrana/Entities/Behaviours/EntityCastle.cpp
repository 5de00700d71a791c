#include "game/Tovrana/Entities/Behaviours/EntityCastle.h"

#include "game/Scripts/Castle.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

void EntityCastle::Init() {
    EntityStatic::Init();
    if (Map) Map->OnSelectFirst.Add(this, &EntityCastle::OnTap);
    ZQQuestManager::OnQuestComplete.Add(this, &EntityCastle::OnQuestComplete);
}

void EntityCastle::OnQuestComplete(QuestActionsOrder* order) {
    if (order->OwnerQuest->Category == QuestCategory::Character) StartRoutine(Controller, Renew(this));
}

// Its model looks at the quests when it appears, and this one isn't listed as done yet.
Routine EntityCastle::Renew(Ref<EntityCastle> castle) {
    co_await NextFrame();
    if (!castle || !castle->ViewObject) co_return;
    castle->ViewObjectDestroy();
    castle->ViewObjectCreate();
    if (castle->Map) castle->Map->Pump();
}

bool EntityCastle::OnTap(bool) {
    auto castle = GetViewComponentInChildren<Castle>();
    if (!castle || !AreaManager::GetUnlocked(castle->AreaIndex)) return true;
    if (::Player::Current()->level() >= castle->Level) return true;
    SoaringText::SayLevel(castle->Level);
    return false;
}
