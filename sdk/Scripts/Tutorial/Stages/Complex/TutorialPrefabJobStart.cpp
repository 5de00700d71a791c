#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefabJobStart.h"

#include "engine/base/Fields.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void TutorialPrefabJobStart::Fields(FieldVisitor& fields) {
    TutorialPrefabJobAction::Fields(fields);
    fields("AddLacking", AddLacking);
}

// A field may be ripe by now.
bool TutorialPrefabJobStart::CheckComplete(ComponentJobQueueData* queue) const {
    if (!DoNotCloseWindow && GUIManager::AnyWindowsOpened(true, false)) return false;
    EntityBase* entity = queue->Entity();
    bool isFarm =
        dynamic_cast<EntityFarm*>(entity) || entity->EntityData()->Category() == EntityCategory::Farm;
    return queue->GotJob() || (isFarm && queue->GotDrop());
}

void TutorialPrefabJobStart::Subscribe() {
    ComponentJobQueueData::OnGlobalProduceBegin.Add(this, &TutorialPrefabJobStart::OnProduceBegin);
    if (AddLacking && Item) GiveLacking();
}

void TutorialPrefabJobStart::Unsubscribe() {
    ComponentJobQueueData::OnGlobalProduceBegin.Remove(this, &TutorialPrefabJobStart::OnProduceBegin);
}

void TutorialPrefabJobStart::GiveLacking() {
    ItemList needed;
    for (const Ref<EntityBase>& target : LivingTargets()) {
        auto recipe = Item->GetRecipe(target.Get());
        if (recipe) needed.insert(needed.end(), recipe->Components.begin(), recipe->Components.end());
    }
    PlayerItems& items = *Player::Current()->Items;
    items.AddItems(items.NotEnought(needed), nullptr, StatisticTag::TUTORIAL, ProcessMethod::NoCheck,
                   DisplayType::Hidden);
}
