#include "sdk/Scripts/Quests/Steps/QuestLogicUseClicker.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/Drops/ToolsDropper.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/ClickerManager/PrefabGroup.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void QuestLogicUseClicker::Fields(FieldVisitor& fields) {
    QuestLogicCounter::Fields(fields);
    fields("ClickerTypes", ClickerTypes)("Count", Count)("Icon", Icon);
    fields("ClickerName", ClickerName)("ClickerHint", ClickerHint);
}

void QuestLogicUseClicker::OnQuestBegin() {
    QuestLogicCounter::OnQuestBegin();
    ClickerManager::OnUsed.Add(this, &QuestLogicUseClicker::OnClick);
}

void QuestLogicUseClicker::OnEnd() {
    ClickerManager::OnUsed.Remove(this, &QuestLogicUseClicker::OnClick);
}

void QuestLogicUseClicker::OnClick(ClickerGroup* group) {
    if (Extensions::Contains(ClickerTypes, group->Index())) Advance();
}

std::string QuestLogicUseClicker::Hint() const {
    if (ClickerHint.IsAssigned()) return ClickerHint;
    ItemList drops = ToolsDropper::Instance()->GetAllDropItems(Extensions::First(ClickerTypes, -1));
    return drops.empty() ? "" : GetItemHint(drops.front()->Data());
}

std::optional<QuestLogic::Line> QuestLogicUseClicker::GetObjectivesInfo() {
    return Line(this, Title("QuestUseClicker", ClickerName.tag), progress, Count, Icon, Hint());
}

void QuestLogicUseClicker::Show() {
    auto manager = ClickerManager::Instance();
    if (!manager) return;
    std::vector<SceneObject*> found = manager->GetGroupEntities(ClickerTypes, true);
    if (found.empty()) found = manager->GetGroupEntities(ClickerTypes, false);
    if (!found.empty()) return ShowObject({found.begin(), found.end()});
    auto* group = manager->FindGroup<PrefabGroup>(Extensions::First(ClickerTypes, -1));
    if (group) StartRoutine(this, ClickerManager::ShowAppearTimer(group));
}
