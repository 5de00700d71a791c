#pragma once

#include "game/Scripts/GUI/Windows/Customers/UIRequestWindow.h"

class DragItemPrefab;
class EntityCutsceneMermaid;

// What the mermaid asks for.
class UIFeedMermaid : public UIRequestWindow {
public:
    Ref<DragItemPrefab> item;

    void Fields(FieldVisitor& fields) override;
    using WindowBase::Open;
    bool Open(EntityBase* entity) override;
    std::function<void()> WayBack() override;

protected:
    void OnOpen() override;
    void TrySell() override;

private:
    void Init(EntityCutsceneMermaid* mermaid);

    Ref<EntityCutsceneMermaid> _mermaid;
};
