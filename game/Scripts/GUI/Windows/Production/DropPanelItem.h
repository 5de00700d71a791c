#pragma once

#include <functional>

#include "engine/interface/PointerEvents.h"
#include "game/Scripts/GUI/ItemPrefab.h"

class DropPanelItem : public ItemPrefab, public IPointerClick {
public:
    using ItemPrefab::Init;

    void OnDisabled() override;
    void OnPointerClick(PointerEvent& event) override;
    void Init(int id, int count, std::function<void()> click);

private:
    std::function<void()> onClick;
};
