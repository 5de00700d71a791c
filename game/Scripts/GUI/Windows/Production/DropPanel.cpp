#include "game/Scripts/GUI/Windows/Production/DropPanel.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/Windows/Production/DropPanelItem.h"
#include "game/Scripts/GUI/Windows/Production/UIFactory.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/GUI/GUIList.h"

void DropPanel::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("DropItemsList", DropItemsList);
}

void DropPanel::Init(ComponentJobQueueData* queue) {
    DropItemsList->Clear();
    int place = 0;
    for (const SharedDrop& drop : queue->GetDrop()) {
        auto cell = DropItemsList->Cell<DropPanelItem>(place++);
        cell->Init(drop->ID, drop->Count, [this, queue = Ref(queue)] {
            if (queue) Collect(queue);
        });
    }
}

void DropPanel::Collect(ComponentJobQueueData* queue) {
    if (auto* producer = dynamic_cast<EntityProducer*>(queue->Entity().Get())) {
        producer->TryCollect(nullptr);
    } else {
        queue->ClaimDropAll();
    }
    Init(queue);
    WindowBase::Close<UIFactory>();
}
