#include "game/christmas/EntityChristmasTree.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Quests/QuestConnections.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"

void EntityChristmasTree::Fields(FieldVisitor& fields) {
    EntityBase::Fields(fields);
    fields("joyNeeded", joyNeeded)("joyItem", joyItem)("joyGenerator", joyGenerator);
}

// ---- Life ----

void EntityChristmasTree::Init() {
    EntityBase::Init();
    JoyItem = ItemDatabase::instance()->Item(joyItem);
    GetPlayer()->Items->ItemsUpdatedEvent.Add(this, &EntityChristmasTree::OnItemsChanged);
    if (auto map = GetData<ComponentMapObjectData>()) {
        map->SetIsDraggable(false);
        map->OnSelectFirst.Add(this, [this](bool) { return Clicked(); });
    }
    jobs = GetData<ComponentJobQueueData>();
}

void EntityChristmasTree::Start() {
    EntityBase::Start();
    if (JoyNeeded <= 0) UpdateJoyReward();
}

// ---- Joy ----

int EntityChristmasTree::JoyCurrent() const {
    return GetPlayer()->Items->ItemCount(joyItem);
}

const TaskData* EntityChristmasTree::JoyGenerator() const {
    return TaskDatabase::instance()->Item(joyGenerator);
}

void EntityChristmasTree::UpdateJoyReward() {
    JoyNeeded = joyNeeded.EvaluateToInt({{"L", GetPlayer()->level()}});
    OnRequrementsUpdated();
}

void EntityChristmasTree::OnItemsChanged(int id, int change, StatisticTag) {
    if (id != joyItem || change <= 0 || !RewardReady() || JoyCurrent() - change >= JoyNeeded) return;
    GUIManager::CallInQueue([tree = Ref(this)] {
        if (tree) tree->ShowWhenReady();
    });
    OnRewardReady();
}

void EntityChristmasTree::ShowWhenReady() {
    if (ViewObject && RewardReady()) GameCamera::instance()->ShowObject(ViewGameObject());
}

// ---- Presents and decorations ----

bool EntityChristmasTree::Clicked() {
    if (!RewardReady()) return false;
    // Also when they don't fit: the player is asked to enlarge the storage then.
    TryTakeReward();
    return true;
}

bool EntityChristmasTree::TryTakeReward() {
    if (!RewardReady()) return false;
    Tasks& tasks = *GetPlayer()->Tasks;
    PlayerItems& items = *GetPlayer()->Items;
    SharedQuest order = tasks.AddQuest(JoyGenerator());
    if (!order) return false;
    ItemList presents = _QuestHelper::ToItems(order->rewards);
    if (!items.CanAddItems(presents, ProcessMethod::Reject, true)) {
        // Else it would stay under way, and each tap would draw another.
        tasks.QuestCancel(order);
        return false;
    }
    // Whoever listens holds the display of the change back between the two.
    Extensions::Tell(OnBeforeRewardCollected);
    items.RemoveItem(joyItem, JoyCurrent(), ViewGameObject(), StatisticTag::RECIPE);
    tasks.QuestComplete(order);
    items.AddItems(presents, ViewGameObject(), StatisticTag::RECIPE, ProcessMethod::NoCheck,
                   DisplayType::Drop);
    Extensions::Tell(OnRewardCollected);
    UpdateJoyReward();
    return true;
}

bool EntityChristmasTree::UseDecoration(int itemId) {
    auto recipe = jobs ? jobs->Settings()->GetRecipe(itemId) : nullptr;
    PlayerItems& items = *GetPlayer()->Items;
    if (!recipe || !items.CanRemoveItem(recipe->Product)) return false;
    if (!items.CanAddItems(recipe->Components, ProcessMethod::Reject, true)) return false;
    items.RemoveItem(recipe->Product, ViewGameObject(), StatisticTag::RECIPE);
    TreeLevel += RoundEven(recipe->Product->Data()->ExpOnUse);
    items.AddItems(recipe->Components, ViewGameObject(), StatisticTag::RECIPE, ProcessMethod::NoCheck,
                   DisplayType::Drop);
    OnDecorationUsed(recipe.get());
    return true;
}

// ---- Saves ----

JsonObject EntityChristmasTree::Serialize() {
    JsonObject record = EntityBase::Serialize();
    record.Set("jn", JoyNeeded);
    record.Set("lv", TreeLevel);
    return record;
}

void EntityChristmasTree::Deserialize(const JsonObject& record) {
    EntityBase::Deserialize(record);
    JoyNeeded = JSONHelper::Get(record, "jn", 0);
    TreeLevel = JSONHelper::Get(record, "lv", 0);
}
