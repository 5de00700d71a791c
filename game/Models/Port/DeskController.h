#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "sdk/Scripts/Items/Enumerations.h"
#include "sdk/Scripts/Tools/TypeSerialized.h"

class Sprite;
class SpriteRenderer;
class TaskManagerBasic;

// A board beside a trading post that shows how the orders of a book stand.
class DeskController : public Component {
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
    void Refresh();

private:
    void OnItems(int, int, StatisticTag) { Refresh(); }
    const Sprite* IconOf(std::size_t index) const;
};
