#include "sdk/Scripts/Bubbles/HouseHintBubble.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Bubbles/BubbleGroup.h"
#include "sdk/Scripts/Bubbles/TextBubble.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Game/GameCamera.h"

void HouseHintBubble::Fields(FieldVisitor& fields) {
    Bubble::Fields(fields);
    fields("icon", icon)("textProfit", textProfit)("textBonus", textBonus);
}

void HouseHintBubble::Set(EntityView* view) {
    StopListening();
    entityView = view;
    if (!view->Entity->GetData<ComponentJobQueueData>()) return;
    if (ShowRecipe()) {
        auto camera = GameCamera::instance();
        camera->onDragEnd.Add(this, &HouseHintBubble::OnDragEnd);
        camera->onDragCellProgress.Add(this, &HouseHintBubble::instance_onDragCellProgress);
    } else {
        GetObject()->SetActive(false);
    }
}

bool HouseHintBubble::ShowRecipe() {
    auto* producer = entityView ? dynamic_cast<EntityProducer*>(entityView->Entity.Get()) : nullptr;
    if (!producer || producer->jobs->Settings()->RecipeList.empty()) return false;
    SetHouseInfo(EntityDrop(EntityProduction(*producer->jobs->Settings()->RecipeList.front())), nullptr);
    return true;
}

void HouseHintBubble::SetHouseInfo(const EntityDrop& drop, const Factors* factors) {
    icon->sprite = drop.AsItem->icon;
    float factor = 1;
    if (factors && factors->contains(drop.AsItem)) factor = factors->at(drop.AsItem);
    textProfit->text = std::to_string(RoundEven(factor * float(drop.Count)));
    textBonus->text = TextBubble::BonusText(factor - 1);
}

void HouseHintBubble::instance_onDragCellProgress() {
    if (!ShowRecipe()) Hide();
}

void HouseHintBubble::Hide() {
    StopListening();
    GetObject()->SetActive(false);
}

void HouseHintBubble::OnDragEnd() {
    StopListening();
    if (Owner) Owner->Hide();
}

void HouseHintBubble::StopListening() {
    auto camera = GameCamera::instance();
    if (!camera) return;
    camera->onDragEnd.RemoveAll(this);
    camera->onDragCellProgress.RemoveAll(this);
}
