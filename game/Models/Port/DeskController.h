#pragma once

#include <vector>

#include "sdk/Scripts/Items/Enumerations.h"
#include "sdk/Scripts/Other/TapPasser.h"
#include "sdk/Scripts/Tools/TypeSerialized.h"

class Sprite;
class SpriteRenderer;
class TaskManagerBasic;

// A board beside a trading post that shows how the orders of a book stand. A tap leads to somebody in town
// whose order is ready, or is one on what it belongs to.
class DeskController : public TapPasser {
public:
    // The book's class.
    TypeSerialized ManagerType;
    const Sprite* IconActive = nullptr;
    const Sprite* IconReady = nullptr;
    const Sprite* IconComplete = nullptr;
    // One for each order.
    std::vector<Ref<SpriteRenderer>> Icons;
    Ref<TaskManagerBasic> QuestManager;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnTap() override;
    void Refresh();

private:
    void OnItems(int, int, StatisticTag) { Refresh(); }
    const Sprite* IconOf(std::size_t index) const;
};
