#include "sdk/Scripts/Entities/Behaviours/QuestBlockedGarbage/EntityQuestBlockedGarbage.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/User/Player.h"

void EntityQuestBlockedGarbage::Fields(FieldVisitor& fields) {
    EntityGarbage::Fields(fields);
    fields("QuestRequired", QuestRequired);
}

void EntityQuestBlockedGarbage::Init() {
    EntityGarbage::Init();
    if (auto map = GetData<ComponentMapObjectData>())
        map->OnSelectFirst.Add(this, &EntityQuestBlockedGarbage::RefuseTap);
}

const QuestData* EntityQuestBlockedGarbage::BlockingQuest() const {
    const QuestData* quest = QuestDatabase::instance()->Item(QuestRequired);
    return quest && !GetPlayer()->Quests->IsPlayingOrComplete(quest) ? quest : nullptr;
}

bool EntityQuestBlockedGarbage::RefuseTap(bool) {
    const QuestData* quest = BlockingQuest();
    if (!quest) return false;
    if (GetPlayer()->level() < quest->Level) {
        SoaringText::SayLevel(quest->Level);
    } else {
        SoaringText::Say(Language::Get("help_mermaid"));
        // It is she who tells the story.
        auto mermaid = GetPlayer()->Entities->GetEntity<EntityCutsceneMermaid>();
        if (mermaid && mermaid->ViewObject) {
            GameCamera::instance()->ShowObject(mermaid->ViewGameObject(), nullptr, false);
        }
    }
    return true;
}
