#include <doctest/doctest.h>

#include <deque>

#include "engine/base/Random.h"
#include "engine/interface/Label.h"
#include "game/Scripts/CityBillboard/CityBillboard.h"
#include "game/Scripts/GUI/FloatingElement.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "game/Scripts/Mine/UIMine.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/Quests/QuestActions.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityGarbage.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"
#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"
#include "sdk/Scripts/Entities/Behaviours/Repairable.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObjectSettings.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicBuild.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "tests/game/TestTown.h"

namespace {

// Somebody who has never seen the town: looks at the screen, and taps and drags what seems to want it.
class Newcomer : public TestTown {
public:
    Newcomer() : TestTown({1280, 720}, true) {
        began = lastDeed = Clocks::time;
        SetCitizens(true);
    }

    // Until something goes wrong.
    void Play(int seconds) {
        std::int64_t end = Clocks::time + seconds;
        while (Clocks::time < end && fault.empty()) {
            before = Owned();
            DoSomething();
            if (Owned() != before) lastDeed = Clocks::time;
            Pass(0.5f);
            Look();
        }
    }
    void LeaveFor(int seconds) {
        std::map<int, int> owned = Owned();
        Restart(seconds);
        std::map<int, int> back = Owned();
        // A repair that ended meanwhile has brought experience.
        int experience = ItemDatabase::instance()->exp->id;
        owned[experience] = std::max(owned[experience], back[experience]);
        if (back != owned) fault = "The restart has changed what the player has";
        lastDeed = Clocks::time;
    }
    // A hand rests on the glass while another one plays, and a cat walks over the keys: nothing of it may
    // stay in the player's way.
    void Fumble() {
        for (int i = 0; i < 12; ++i) {
            int finger = Random::Range(0, 2);
            Press(Anywhere(), finger);
            Frames(Random::Range(1, 80));
            if (Random::Range(0, 4) == 0) PressKey("Escape");
            if (Random::Range(0, 4) == 0) Press(Anywhere(), 1 - finger);
            Move(Anywhere(), finger);
            Frames(Random::Range(1, 10));
            for (int lifted : {finger, 1 - finger}) Release(Anywhere(), lifted);
        }
        Frames(60);
        for (int i = 0; i < 9 && GUIManager::AnyWindowsOpened(false, false); ++i) {
            PressKey("Escape");
            Frames(30);
        }
        if (GUIManager::AnyWindowsOpened(false, false)) fault = "The back key doesn't close what is open";
        lastDeed = Clocks::time;
        Say("fumbles");
    }
    std::string Steps() const {
        std::string text;
        for (const std::string& step : steps) text += step + "\n";
        return text;
    }

    std::string fault;

private:
    // ---- Looking ----
    void Pass(float seconds) { Frames(int(seconds * 20), 1 / 20.0f); }
    void Look() {
        if (int level = Player::Current()->level(); level != seenLevel) {
            seenLevel = level;
            Say("-- level " + std::to_string(level));
        }
        for (Label* label : Scenes::Find("Interface")->GetComponentsInChildren<Label>()) {
            if (label->text.find("#!#") != std::string::npos) fault = "There is no text for " + label->text;
        }
        if ((Clocks::time - began) / 60 != minutes) SayWhatIsAsked();
        if (Clocks::time - lastDeed > 30) fault = "Nothing came of anything for 30 s";
        if (!errors.empty()) fault = errors;
    }
    void SayWhatIsAsked() {
        minutes = (Clocks::time - began) / 60;
        const ZQQuestManager& quests = *Player::Current()->Quests;
        std::string asked;
        for (QuestActionsOrder* quest : quests.ActiveQuests()) asked += " " + quest->OwnerQuest->name;
        if (quests.QuestPending()) asked += ", offered: " + quests.QuestPending()->name;
        Say("-- " + std::to_string(Count(ItemDatabase::instance()->exp)) + " stars, asked:" + asked);
    }
    // All that the player has: whatever works changes it.
    std::map<int, int> Owned() {
        std::map<int, int> counts;
        for (const ItemData* item : Content::All<ItemData>()) counts[item->id] = Items().ItemCount(item->id);
        return counts;
    }
    // What was in vain isn't tried again at once.
    bool IsVain(const Object* target) const {
        auto found = vain.find(target);
        return found != vain.end() && Clocks::time < found->second;
    }
    bool Did(const Object* target, const std::string& step) {
        bool isInVain = Owned() == before;
        if (isInVain) vain[target] = Clocks::time + 20;
        return Say(step + (isInVain ? " in vain" : ""));
    }
    bool Say(const std::string& step) {
        std::string line = Clocks::SecToTime(float(Clocks::time - began)) + ": " + step;
        if (std::getenv("TOWN_STEPS"))
            std::fprintf(stderr, "%s [%d coins, barn %d]\n", line.c_str(), Items().Coins()->Count,
                         Barn().CurrentAmount());
        if (steps.size() > 40) steps.pop_front();
        steps.push_back(std::move(line));
        return true;
    }
    static Vector2 Anywhere() { return {Random::Range(0.0f, 1280.0f), Random::Range(0.0f, 720.0f)}; }
    static SceneObject* Shown(const std::string& path) {
        SceneObject* widget = Scenes::Find("Interface/" + path);
        return widget && widget->IsActiveInScene() ? widget : nullptr;
    }
    Vector2 Middle(SceneObject* target) {
        if (!target->GetComponent<RectangleNode>()) return OnScreen(target->Position() + Vector3(0, 0.4f, 0));
        return MiddleOf(target);
    }
    EntitiesController& Town() { return *Player::Current()->Entities; }
    PlayerItems::Storage& Barn() { return *Items().GetStorage(ItemDatabase::instance()->Item("wheat")->id); }
    int Count(const ItemData* item) { return Items().ItemCount(item->id); }
    bool CanPay(const ItemList& price, int spare = 0) {
        return std::ranges::all_of(price, [&](const SharedItem& item) {
            int left = item->id() == Item::CoinID() ? spare : 0;
            return Items().ItemCount(item->id()) >= item->Count + left;
        });
    }
    static bool IsOnOpenLand(const EntityBase* entity) {
        const Area* land = AreaManager::FindArea(entity->ViewObjectWorldPosition());
        return entity->ViewObject && land && land->Unlocked();
    }

    // ---- Tapping and dragging ----
    void Drag(Vector2 from, const std::vector<Vector2>& way, int steps = 8) {
        Press(from);
        Frames(3);
        for (Vector2 to : way) {
            for (int i = 1; i <= steps; ++i) {
                Move(from + (to - from) * (float(i) / float(steps)));
                Frames(1);
            }
            Frames(2);
            from = to;
        }
        Frames(6);
        Release(from);
        Frames(20);
    }
    // Scrolls until the place is where no button hides it.
    bool Show(const Vector3& place) {
        for (int i = 0; i < 12 && !GUIManager::AnyWindowsOpened(false, false); ++i) {
            Vector2 way = OnScreen(place) - Vector2(640, 340);
            if (std::abs(way.x) < 300 && std::abs(way.y) < 150) return true;
            Vector2 step(std::clamp(way.x, -420.0f, 420.0f), std::clamp(way.y, -200.0f, 200.0f));
            Drag(Vector2(640, 360) + step / 2, {Vector2(640, 360) - step / 2}, 5);
            Frames(30);
        }
        return false;
    }
    void TapOn(const Vector3& place, float height = 0.4f) {
        Show(place);
        TapAt(OnScreen(place + Vector3(0, height, 0)));
        Frames(30);
    }
    void TapOn(const EntityBase* entity) {
        Show(entity->ViewObjectWorldPosition());
        // Some walk.
        TapOn(entity->ViewObjectWorldPosition());
    }
    // Passes the cell of an item, or the only one, over all of them.
    bool Stroke(const ItemData* item, const std::vector<Vector3>& places) {
        SceneObject* cell = UIFeedBase::GetItemObject(item, true);
        if (!cell) return false;
        std::vector<Vector2> way;
        for (const Vector3& place : places) {
            Vector2 point = OnScreen(place + Vector3(0, 0.15f, 0));
            if (point.x > 110 && point.x < 1170 && point.y > 90 && point.y < 600) way.push_back(point);
        }
        Drag(Middle(cell), way);
        Frames(20);
        return true;
    }

    // ---- What there is to do ----
    bool DoSomething() {
        if (FollowPointer() || AnswerWindow() || TakeReward() || NameTown() || OpenTents()) return true;
        // Everything gets its turn.
        static constexpr bool (Newcomer::*works[])() = {
            &Newcomer::Harvest, &Newcomer::Sow,     &Newcomer::CollectGoods, &Newcomer::Produce,
            &Newcomer::Feed,    &Newcomer::Serve,   &Newcomer::Deliver,      &Newcomer::MakeRoom,
            &Newcomer::Repair,  &Newcomer::BuyLand, &Newcomer::Build,        &Newcomer::PickUp,
            &Newcomer::Clear};
        for (std::size_t i = 0; i < std::size(works); ++i) {
            nextWork = (nextWork + 1) % std::size(works);
            if ((this->*works[nextWork])()) return true;
        }
        return false;
    }
    bool FollowPointer() {
        std::vector<const Object*> leaders;
        for (const Ref<Tutorial>& lesson : Tutorials::Active) leaders.push_back(lesson.Get());
        for (QuestActionsOrder* quest : Player::Current()->Quests->ActiveQuests())
            leaders.push_back(quest->Active());
        for (const Object* leader : leaders) {
            FloatingElement* pointer = FloatingGUI::Get(leader);
            if (!pointer || !pointer->GetObject()->IsActiveInScene()) continue;
            // A window that has come since lies over it.
            if (!pointer->Target()->GetComponent<RectangleNode>() && GUIManager::AnyWindowsOpened(true, true))
                continue;
            SceneObject* last = pointer->GetTarget(pointer->TargetCount() - 1).Target;
            // The player may have looked elsewhere since.
            if (!last->GetComponent<RectangleNode>()) Show(last->Position());
            Vector2 from = Middle(pointer->Target());
            if (auto* mine = GUIManager::GetOpened<UIMine>()) {
                // As the words below the earth say.
                for (int x = 0; x < 7; ++x) Drag(from, {Middle(mine->GetTile(x, 0)->GetObject())});
            } else if (last == pointer->Target()) {
                TapAt(from);
            } else {
                Drag(from, {Middle(last)});
            }
            Frames(60);
            return Say("follows the pointer to " + pointer->GetObject()->name);
        }
        if (Shown("Tutorial/Panel/Next") && Tap("Tutorial/Panel/Next")) return Say("reads on");
        // Somebody still speaks.
        bool isLed =
            std::ranges::any_of(Tutorials::Active, [](const auto& lesson) { return !lesson->IsWeak(); });
        if (isLed) Pass(1);
        return isLed;
    }
    bool AnswerWindow() {
        if (!GUIManager::AnyWindowsOpened(false, false)) return false;
        for (const char* button :
             {"LevelUp/Take", "Quest/Take", "Daily/Take", "NeedsPeople/Ok", "Placing/Buttons/No"}) {
            if (Shown(button) && Tap(button)) {
                Frames(60);
                return Say(std::string("taps ") + button);
            }
        }
        std::string open;
        SceneObject* interface = Scenes::Find("Interface");
        for (int i = 0; i < interface->ChildCount(); ++i) {
            auto window = interface->GetChild(i)->GetComponent<WindowBase>();
            if (window && window->IsOpened()) open += " " + interface->GetChild(i)->name;
        }
        PressKey("Escape");
        Frames(30);
        return Say("closes" + open);
    }
    bool TakeReward() {
        SceneObject* buttons = Shown("Quests/Buttons");
        for (int i = 0; buttons && i < buttons->ChildCount(); ++i) {
            SceneObject* button = buttons->GetChild(i);
            SceneObject* done = button->FindChild("Done");
            if (!button->IsActiveInScene() || !done || !done->IsActiveInScene()) continue;
            TapAt(Middle(button));
            Frames(60);
            return Say("looks at a quest that is done");
        }
        if (!Shown("QuestOffer/Panel")) return false;
        TapAt(Middle(Shown("QuestOffer/Panel")));
        Frames(60);
        return Say("hears of a quest");
    }
    // The story goes on after that.
    bool NameTown() {
        const QuestData* quest = QuestDatabase::instance()->Item("town_name");
        if (!CityBillboard::IsDefaultName() || !Player::Current()->Quests->IsPlaying(quest)) return false;
        Tap("Main/Bar/Left/Name/Rename");
        Tap("TownName/Field");
        Type("Larch Hill");
        Tap("TownName/Ok");
        Frames(60);
        return Say("names the town");
    }
    bool OpenTents() {
        for (const Ref<EntityBase>& entity : std::vector(Town().GetEntities())) {
            if (!entity || !IsOnOpenLand(entity)) continue;
            auto* site = dynamic_cast<EntityBuilder*>(entity.Get());
            auto* ruin = dynamic_cast<Repairable*>(entity.Get());
            // Some count as repaired before their tent is opened.
            bool isDone = site ? site->IsComplete() : ruin && ruin->IsRepairing() && ruin->Job->GotDrop();
            if (!isDone || IsVain(entity.Get())) continue;
            TapOn(entity);
            Pass(3);
            return Did(entity.Get(), "opens a tent");
        }
        return false;
    }
    template <class Test>
    std::vector<EntityProducer*> Fields(Test test) {
        std::vector<EntityProducer*> found;
        for (EntityProducer* field :
             Town().GetEntities<EntityProducer>(EntityDatabase::instance()->Item("field"))) {
            if (test(field)) found.push_back(field);
        }
        return found;
    }
    static std::vector<Vector3> Places(const std::vector<EntityProducer*>& entities) {
        std::vector<Vector3> places;
        for (EntityProducer* entity : entities) places.push_back(entity->ViewObjectWorldPosition());
        return places;
    }
    int Room() { return Barn().Size() - Barn().CurrentAmount(); }
    bool Harvest() {
        auto ripe = Fields([this](EntityProducer* field) { return field->IsReady() && !IsVain(field); });
        if (ripe.empty() || Room() < 3) return false;
        TapOn(ripe[0]);
        Stroke(nullptr, Places(ripe));
        return Did(ripe[0], "harvests");
    }
    bool Sow() {
        auto empty = Fields([this](EntityProducer* field) { return field->IsIdle() && !IsVain(field); });
        if (empty.empty() || Room() < 10) return false;
        const ItemData* scarce = nullptr;
        for (const char* name : {"wheat", "carrot", "corn"}) {
            const ItemData* crop = ItemDatabase::instance()->Item(name);
            bool canSow = crop->Level <= Player::Current()->level() && empty[0]->CanStart(crop->GetRecipe());
            if (canSow && (!scarce || Count(crop) * 2 < Count(scarce))) scarce = crop;
        }
        if (!scarce) return false;
        empty.resize(std::clamp<std::size_t>(std::size_t(Count(scarce)), 1, empty.size()));
        TapOn(empty[0]);
        Stroke(scarce, Places(empty));
        return Did(empty[0], "sows " + scarce->name);
    }
    bool Feed() {
        // Each of them comes first some time.
        auto yards = Town().GetEntities<EntityYard>();
        if (!yards.empty()) std::ranges::rotate(yards, yards.begin() + std::ptrdiff_t(++turn % yards.size()));
        for (EntityYard* yard : yards) {
            if (!IsOnOpenLand(yard) || IsVain(yard)) continue;
            std::vector<Vector3> ready, hungry;
            int food = 1;
            for (const Ref<EntityAnimal>& animal : yard->Units) {
                if (animal->jobs->GotDrop()) ready.push_back(animal->ViewObjectWorldPosition());
                if (animal->jobs->GotJob() || animal->jobs->GotDrop()) continue;
                hungry.push_back(animal->ViewObjectWorldPosition());
                food = animal->jobs->Settings()->RecipeList[0]->Components[0]->Count;
            }
            hungry.resize(std::min(hungry.size(), std::size_t(Items().ItemCount("feed") / food)));
            bool canFeed = !hungry.empty();
            if ((ready.empty() || Room() < 2) && !canFeed) continue;
            TapOn(yard);
            Stroke(nullptr, ready.empty() ? hungry : ready);
            return Did(yard, "looks after the animals");
        }
        return false;
    }
    std::vector<EntityProducer*> Workshops() {
        std::vector<EntityProducer*> found;
        for (EntityProducer* producer : Town().GetEntities<EntityProducer>()) {
            auto* ruin = dynamic_cast<Repairable*>(producer);
            if (producer->EntityData()->Category() == EntityCategory::Factory && IsOnOpenLand(producer) &&
                (!ruin || ruin->IsRepaired()))
                found.push_back(producer);
        }
        // Each of them comes first some time.
        if (!found.empty()) std::ranges::rotate(found, found.begin() + std::ptrdiff_t(++turn % found.size()));
        return found;
    }
    bool CollectGoods() {
        for (EntityProducer* workshop : Workshops()) {
            if (!workshop->IsReady() || Room() < 2 || IsVain(workshop)) continue;
            TapOn(workshop);
            return Did(workshop, "collects from the " + workshop->EntityData()->name);
        }
        return false;
    }
    bool Produce() {
        for (EntityProducer* workshop : Workshops()) {
            if (workshop->jobs->GetJobs().size() > 1 || workshop->IsReady() || IsVain(workshop)) continue;
            const ItemCraftData* best = nullptr;
            for (const auto& recipe : workshop->jobs->Settings()->RecipeList) {
                const ItemData* item = recipe->Product->Data();
                // Seeds for the fields are left over, and planks for the ruins.
                bool canMake =
                    recipe->Level <= Player::Current()->level() &&
                    item->Level <= Player::Current()->level() && item != ItemDatabase::instance()->exp &&
                    CanPay(recipe->Components, 100) &&
                    std::ranges::all_of(recipe->Components, [&](const SharedItem& part) {
                        int spare = part->Data()->GotTag("Crop") ? 3 : part->Data()->name == "plank" ? 6 : 0;
                        return Items().ItemCount(part->id()) >= part->Count + spare;
                    });
                if (canMake && Count(item) < 12 && (!best || Count(item) <= Count(best->Product->Data())))
                    best = recipe.get();
            }
            if (!best) continue;
            TapOn(workshop);
            Stroke(best->Product->Data(), {workshop->ViewObjectWorldPosition()});
            return Did(workshop, "makes " + best->Product->Data()->name);
        }
        return false;
    }
    bool Repair() {
        for (const Ref<EntityBase>& entity : std::vector(Town().GetEntities())) {
            auto* ruin = dynamic_cast<Repairable*>(entity.Get());
            if (!ruin || ruin->IsRepaired() || ruin->IsRepairing() || !IsOnOpenLand(entity) ||
                IsVain(entity.Get()))
                continue;
            auto* station = dynamic_cast<EntityRepairable*>(entity.Get());
            if (ruin->RepairInfo->Level > Player::Current()->level() || !CanPay(ruin->RepairInfo->Components))
                continue;
            if (station && !station->CheckQuests()) continue;
            TapOn(entity);
            Tap("Dialog/Buttons/dialog_button_confirm");
            Frames(60);
            return Did(entity.Get(), "repairs the " + entity->EntityData()->name);
        }
        return false;
    }
    bool BuyLand() {
        for (const Ref<Area>& land : AreaManager::instance()->AllAreas()) {
            if (IsVain(land.Get()) || land->Unlocked() || !land->EnabledForOpen() ||
                land->Level > Player::Current()->level())
                continue;
            bool isWaiting = land->UnlockFinishTime() > 0;
            if (isWaiting ? land->UnlockFinishTime() > Clocks::time : !CanPay(land->Price(), 100)) continue;
            TapOn(land->GetObject()->Position(), 0);
            Tap("Dialog/Buttons/dialog_button_confirm");
            Frames(60);
            return Did(land.Get(), (isWaiting ? "opens " : "buys ") + land->GetObject()->name);
        }
        return false;
    }
    bool Serve() {
        for (EntityNPC* citizen : Town().GetEntities<EntityNPC>()) {
            const SharedQuest& wish = citizen->CurrentQuest();
            if (!wish || !wish->ready() || !IsOnOpenLand(citizen) || IsVain(citizen)) continue;
            TapOn(citizen);
            SceneObject* cells = Shown("Customer/Wishes");
            if (cells) Drag(Middle(cells->GetChild(0)), {{500, 300}});
            Frames(60);
            return Did(citizen, "fulfils a wish");
        }
        return false;
    }
    bool Deliver() {
        for (EntityBoard* board : Town().GetEntities<EntityBoard>()) {
            if (IsVain(board) || !IsOnOpenLand(board) || !board->IsUnlocked() || !board->IsAvailable())
                continue;
            auto isReady = [](const SharedQuest& order) { return order && order->ready(); };
            if (!board->GotRewards() && std::ranges::none_of(board->Tasks, isReady)) continue;
            TapOn(board);
            Frames(30);
            if (Shown("Orders/Detail/Send")) Tap("Orders/Detail/Send");
            Frames(60);
            return Did(board, "delivers an order");
        }
        return false;
    }
    // What quests ask for.
    bool BuildWanted() {
        for (QuestActionsOrder* quest : Player::Current()->Quests->ActiveQuests()) {
            if (!quest->Active()) continue;
            for (const Ref<QuestLogic>& step : quest->Active()->logic) {
                auto* wish = dynamic_cast<QuestLogicBuild*>(step.Get());
                if (!wish || wish->GetObjectivesInfo()->IsComplete() || IsVain(wish->Data)) continue;
                const EntityBuildData* pack = wish->Data->GetPack();
                bool isOnSale = pack && wish->Data->CanBuy() == EntityData::CanBuyResult::Success;
                if (!isOnSale || Items().Coins()->Count < pack->price + 50) continue;
                if (std::optional<Vector3> place = FreePlace(wish->Data))
                    return BuyFromShop(wish->Data, *place);
            }
        }
        return false;
    }
    // What is new first, and more of the same when there are coins to spare.
    bool Build() {
        if (Town().GetEntity<EntityBuilder>()) return false;
        if (BuildWanted()) return true;
        for (bool isFirst : {true, false}) {
            for (const char* name :
                 {"sawmill", "cow_pasture", "dairy", "apple_tree", "hen", "field", "house_1"}) {
                const EntityData* row = EntityDatabase::instance()->Item(name);
                const EntityBuildData* pack = row->GetPack();
                bool isOnSale = pack && row->CanBuy() == EntityData::CanBuyResult::Success && !IsVain(row);
                if (!isOnSale || isFirst != Town().GetEntities(row).empty()) continue;
                if (Items().Coins()->Count < pack->price + (isFirst ? 50 : 600)) continue;
                if (std::optional<Vector3> place = FreePlace(row)) return BuyFromShop(row, *place);
            }
        }
        return false;
    }
    std::optional<Vector3> FreePlace(const EntityData* row) {
        if (row->Category() == EntityCategory::Animal) {
            for (EntityYard* yard : Town().GetEntities<EntityYard>()) {
                if (yard->UnitType == row && yard->HasRoom()) return yard->ViewObjectWorldPosition();
            }
            return {};
        }
        if (row->Category() == EntityCategory::Fence) {
            Ref<EntityBase> house = Town().GetEntity([](EntityBase* entity) {
                return entity->EntityData()->Category() == EntityCategory::House && IsOnOpenLand(entity) &&
                       !HouseFenceBuilder::Instance()->FenceExists(entity->ID());
            });
            if (house) return house->ViewObjectWorldPosition();
            return {};
        }
        const auto* settings = row->GetSettings<ComponentMapObjectSettings>();
        // With nothing right in front of it.
        Vector3 size = settings->Size + Vector3(1, 0, 1);
        for (float z = 3; z < 34; ++z) {
            for (float x = 2; x < 34; ++x) {
                Vector3 place = Map::SnapToNavGrid({x, 0, z}, settings->Size);
                bool isFree = std::ranges::all_of(
                    Map::GetNodes({place + Vector3(0.5f, 0, 0.5f), size}), [](GraphNode* node) {
                        const Area* land = AreaManager::FindArea(node->position);
                        return land && land->Unlocked() && node->Walkable() && !node->mapObject &&
                               !node->GetMapObjectBySafetyNode() && node->Tag() == GroundTag::Plain;
                    });
                if (isFree) return place;
            }
        }
        return {};
    }
    bool BuyFromShop(const EntityData* row, const Vector3& place) {
        Show(place);
        Tap("Main/Bar/Right/Shop");
        Frames(60);
        Ref<ShopWindow> shop = ShopWindow::instance();
        // Something else has opened before it.
        if (!shop->IsOpened()) return Did(row, "doesn't get into the shop");
        ShopWindow::SharedPath path = shop->GetItemPath(row);
        if (!path) return Did(row, "looks for a " + row->name);
        if (SceneObject* tab = shop->GetCategoryObject(path)) TapAt(Middle(tab));
        Frames(40);
        SceneObject* cell = shop->GetItemObject(path);
        if (!cell) return Did(row, "doesn't find a " + row->name);
        Frames(10);
        Drag(Middle(cell), {OnScreen(place)}, 16);
        Frames(30);
        Tap("Placing/Buttons/Ok");
        Frames(30);
        return Did(row, "buys a " + row->name);
    }
    bool PickUp() {
        for (SceneObject* find : ClickerManager::Instance()->GetGroupEntities({1, 2, 3, 4}, true)) {
            Area* land = AreaManager::FindArea(find->Position());
            if (!land || !land->Unlocked() || IsVain(find)) continue;
            TapOn(find->Position(), 0.2f);
            Frames(40);
            return Did(find, "picks up a find");
        }
        return false;
    }
    bool Clear() {
        for (EntityGarbage* obstacle : Town().GetEntities<EntityGarbage>()) {
            bool canClear = obstacle->ItemRequired && Count(obstacle->ItemRequired) > 0;
            if (!canClear || !IsOnOpenLand(obstacle) || IsVain(obstacle)) continue;
            Ref<EntityBase> gone = obstacle;
            std::string name = obstacle->EntityData()->name;
            TapOn(obstacle);
            Stroke(nullptr, {obstacle->ViewObjectWorldPosition()});
            return Did(gone.Get(), "clears the " + name);
        }
        return false;
    }
    bool MakeRoom() {
        Ref<EntityBase> barn = Town().GetEntity("barn");
        PlayerItems::Storage& warehouse = *Items().GetStorage(ItemDatabase::instance()->Item("log")->id);
        bool isBarn = Room() < 8;
        if ((!isBarn && warehouse.Size() - warehouse.CurrentAmount() >= 4) || IsVain(barn.Get()))
            return false;
        TapOn(barn);
        if (!isBarn) Tap("Storage/Right");
        Frames(30);
        const PlayerItems::Storage& full = isBarn ? Barn() : warehouse;
        SceneObject* goods = Shown("Storage/List/Content/Cells");
        if (!goods) return Did(barn.Get(), "looks for room");
        if (CanPay(full.UpgradePrice())) {
            Tap("Storage/Extend");
            Frames(40);
            Tap("Dialog/Buttons/dialog_button_confirm");
            Frames(60);
            return Did(barn.Get(), isBarn ? "makes the barn larger" : "makes the warehouse larger");
        }
        SceneObject* most = nullptr;
        auto count = [](SceneObject* cell) {
            return std::atoi(cell->FindChild("Count")->GetComponent<Label>()->text.c_str());
        };
        for (int i = 0; i < goods->ChildCount(); ++i) {
            SceneObject* cell = goods->GetChild(i);
            if (cell->IsActiveInScene() && (!most || count(cell) > count(most))) most = cell;
        }
        int half = count(most) / 2;
        TapAt(Middle(most->FindChild("Sell")));
        Frames(40);
        for (int i = 1; i < half; ++i) Tap("Sale/Up");
        Tap("Sale/Sell");
        Frames(60);
        return Did(barn.Get(), "sells some goods");
    }

    std::int64_t began = 0;
    std::int64_t minutes = 0;
    std::int64_t lastDeed = 0;
    int seenLevel = 0;
    std::size_t nextWork = 0;
    std::size_t turn = 0;
    std::map<int, int> before;
    std::map<const Object*, std::int64_t> vain;
    std::deque<std::string> steps;
};

}  // namespace

TEST_CASE_FIXTURE(Newcomer, "An hour of play raises no question") {
    Play(1800);
    LeaveFor(600);
    Language::SwitchLanguage(LanguageCode::RU);
    for (int minute = 0; minute < 30 && fault.empty(); ++minute) {
        Fumble();
        Play(60);
    }
    CAPTURE(Steps());
    if (!fault.empty()) Picture("hour_of_play");
    CHECK(fault == "");
    CHECK(Player::Current()->level() >= 5);
}
