#pragma once

#include <functional>

#include "engine/interface/PointerEvents.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/ItemPrefab.h"

class ComponentJobQueueData;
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

class DropPanelItem : public ItemPrefab, public IPointerClick {
public:
    using ItemPrefab::Init;

    void OnDisabled() override;
    void OnPointerClick(PointerEvent& event) override;
    void Init(int id, int count, std::function<void()> click);

private:
    std::function<void()> onClick;
};
