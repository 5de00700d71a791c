#pragma once

#include "engine/scene/Component.h"

class ComponentJobQueueData;
class FieldVisitor;
class GUIList;

// The finished goods of a building. A tap on one takes them all.
class DropPanel : public Component {
public:
    Ref<GUIList> DropItemsList;

    void Fields(FieldVisitor& fields) override;
    void Init(ComponentJobQueueData* queue);

private:
    void Collect(ComponentJobQueueData* queue);
};
