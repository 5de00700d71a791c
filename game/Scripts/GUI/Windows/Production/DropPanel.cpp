#include "game/Scripts/GUI/Windows/Production/DropPanel.h"

#include "engine/base/Fields.h"
#include "engine/base/OrderedMap.h"
#include "engine/interface/RectangleNode.h"
#include "game/Scripts/GUI/Windows/Production/DropPanelItem.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/Game/GameCamera.h"

void DropPanel::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("DropItemsList", DropItemsList);
}

void DropPanel::Init(ComponentJobQueueData* queue) {
    DropItemsList->Clear();
    // More of a kind doesn't push the others aside.
    OrderedMap<int, int> goods;
    for (const SharedDrop& drop : queue->GetDrop()) goods[drop->ID] += drop->Count;
    int place = 0;
    for (const auto& [id, count] : goods) {
        auto* cell = static_cast<DropPanelItem*>(DropItemsList->getElement(place++));
        cell->Init(id, count, [this, queue = Ref(queue)] {
            if (queue) Collect(queue);
        });
    }
}

void DropPanel::Collect(ComponentJobQueueData* queue) {
    // All go at once, but whoever takes them one after the other doesn't mean what lies behind the next.
    GameCamera::instance()->IgnoreQuickTap(RectangleNode::Of(GetObject())->ScreenRect(), 2.5);
    if (auto* producer = dynamic_cast<EntityProducer*>(queue->Entity().Get())) {
        producer->TryCollect(nullptr);
    } else {
        queue->ClaimDropAll();
    }
    Init(queue);
}
