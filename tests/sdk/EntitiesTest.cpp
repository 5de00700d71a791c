/*
 * Follows the entities of a town through creation, start, view, state change, saving, loading and
 * destruction. Probe classes write a word into one shared log from each hook, so a test can
 * compare the order of a whole life with a single string. They can also fail, destroy themselves
 * or create others in the middle of a hook, to show that the rest of the town carries on. The
 * remaining cases cover numbering, default and temporary entities, damaged saves and what the town
 * can produce. Most creations take effect in two steps: the entity exists at once, but its start
 * and its view need frames to pass.
 */
#include <algorithm>

#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/Components/ComponentBase.h"
#include "sdk/Scripts/Entities/Components/ComponentDataBase.h"
#include "sdk/Scripts/Entities/Components/ComponentEntityId.h"
#include "sdk/Scripts/Entities/Components/ComponentSettingsBase.h"
#include "sdk/Scripts/Entities/EntityID.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "tests/sdk/ItemsTown.h"

namespace {

// Each hook adds its name and a space. The log outlives a test case, so the fixture empties it
// first.
std::string calls;
// The entity that destroys itself in the hook of this name.
Ref<EntityBase> mortal;
std::string deadly;

// Writes before it destroys, so the fatal hook still appears in the log. The name in deadly has to
// include the trailing space to match.
void Note(EntityBase* entity, const char* hook) {
    calls += hook;
    if (mortal == entity && deadly == hook) entity->Destroy(false, true);
}

class ProbeSettings : public ComponentSettingsBase {};
class Probe;
class ProbeData : public ComponentDataBase<Probe, ProbeSettings> {
public:
    void OnInit() override { calls += "data "; }
    // Defined further down, because it needs the complete ProbeEntity.
    JsonObject Serialize() override;
    void Deserialize(const JsonObject&) override { Note(Entity(), "data-read "); }
    void OnViewEnable(EntityView*) override { Note(Entity(), "data-view "); }
    void OnStateChanged(EntityState) override { Note(Entity(), "data-state "); }
    void OnDestroy() override { calls += "data-destroyed "; }
};
class Probe : public ComponentBase<ProbeSettings, ProbeData> {
public:
    // This short name is the key of the component's data under "cm" in a saved record.
    std::string NameShort() const override { return "PRB"; }
    std::string NameFull() const override { return "Probe"; }
};

class ProbeScript : public Component, public IEntityView {
public:
    void Init(EntityBase* entity, const EntityData*) override { Note(entity, "script "); }
};

class ProbeEntity : public EntityBase {
public:
    // The number must be given before Init runs; otherwise the log shows the other word and the
    // comparison fails.
    void Init() override { calls += ID() ? "init " : "init-without-number "; }
    void Start() override {
        Note(this, "start ");
        // The new entity has brings at its default of false, so it brings no further one.
        if (brings) EntityBase::Create(EntityData(), {}, 0, Controller);
        if (fails) throw std::runtime_error("no start today");
    }
    void Deserialize(const JsonObject& record) override {
        EntityBase::Deserialize(record);
        calls += "read ";
    }
    void AfterDeserialize(const JsonObject&) override { calls += "after-read "; }
    JsonObject Serialize() override {
        JsonObject record = EntityBase::Serialize();
        // Thrown after the base class has built its record, so a save fails with its work half
        // done.
        if (fails) throw std::runtime_error("no save today");
        record.Set("wool", true);
        return record;
    }
    void OnViewEnable() override {
        Note(this, "view ");
        if (breaksView) DestroyNow(ViewGameObject());
    }
    EntityState OnStateChanged(EntityState state) override {
        calls += "state ";
        // The returned state is the one that is entered: a request for PRODUCE ends in BUILD.
        return state == EntityState::PRODUCE ? EntityState::BUILD : state;
    }
    void OnAfterStateChanged(EntityState) override { calls += "after-state "; }
    bool fails = false;
    bool brings = false;
    bool breaksView = false;
};

JsonObject ProbeData::Serialize() {
    // The cast holds because the probe component is given to animals, and UseProbes makes the
    // sheep a ProbeEntity. A null result leaves the component out of the record, so loading
    // doesn't call its Deserialize.
    if (static_cast<ProbeEntity*>(Entity().Get())->fails) throw std::runtime_error("no save today");
    return nullptr;
}

struct EntitiesTown : ItemsTown {
    EntitiesController* town = player->Entities;

    EntitiesTown() {
        Classes::Add<ProbeSettings, ComponentSettingsBase>();
        Classes::Add<ProbeEntity, EntityBase>();
        Classes::Add<ProbeScript, Component>();
        calls.clear();
    }
    // With id 0 the town chooses the number itself, starting at local number 10.
    EntityBase* Add(const char* name, std::uint16_t id = 0) {
        return EntityBase::Create(Row(name), {}, id, town);
    }
    // What the town holds becomes what the section says.
    void Read(const JsonObject& section) {
        town->BeforeDeserialize();
        town->Deserialize(section);
    }
    // All that animals are made of.
    static void SetAnimalComponent(iComponent* component) {
        Content::Add(component);
        for (auto& category : EntityDatabase::instance()->categorySettings) {
            if (category.category == EntityCategory::Animal) category.Components = {component};
        }
    }
    // The sheep's type gets a behaviour, a component and a view that note all that happens to them.
    void UseProbes() {
        // To be called before a sheep is added, since behaviour, components and view are taken
        // from the type's row and category.
        EntityData* row = Row("sheep");
        row->IndividualBehaviour = ClassInfo::Of<ProbeEntity>();
        Content::Read("template model\n    component ProbeScript\n", "model");
        row->prefab = Content::Template("model");
        SetAnimalComponent(Create<Probe>());
        EntityBase::OnEntityCreate.Add(player, [](EntityBase*) { calls += "created "; });
        EntityBase::OnEntityVisibility.Add(
            player, [](EntityView*, bool isShown) { calls += isShown ? "shown " : "hidden "; });
        EntityBase::OnEntityDestroy.Add(player, [](EntityBase*, bool) { calls += "destroyed "; });
    }
    // Hands the log over and empties it, so the next check sees just what came after.
    std::string Take() { return std::exchange(calls, ""); }
};

}  // namespace

TEST_CASE_FIXTURE(EntitiesTown, "an entity's life keeps its order") {
    UseProbes();
    EntityBase* sheep = Add("sheep");
    // Creation runs these three at once. Start and view wait for the next frame.
    CHECK(Take() == "data init created ");
    Frames(1);
    CHECK(Take() == "start data-view script view state data-state after-state shown ");

    sheep->OnThisEntityDestroy.Add(player, [](bool) { calls += "this-destroyed "; });
    sheep->OnStateChangedEvent.Add(player, [](EntityBase* entity, EntityState) {
        calls += NameOf(entity->CurrentEntityState());
        calls += ' ';
    });
    sheep->StateChange(EntityState::PRODUCE);
    CHECK(Take() == "state data-state after-state BUILD ");

    player->Save();
    player->Load();
    Frames(1);
    // Loading destroys the old entity and builds another from the save. The new one enters its
    // saved state before its record is read, and "data-read" is missing because the probe
    // component saved nothing.
    CHECK(Take() ==
          "this-destroyed destroyed hidden data-destroyed data init created state data-state after-state "
          "read after-read ");
    Frames(2);
    CHECK(Take() == "start data-view script view state data-state after-state shown ");

    // The old pointer went with the load, so the entity is looked up by name. "this-destroyed"
    // doesn't appear, because that handler belonged to the old entity.
    town->GetEntity("sheep")->Destroy(false, true);
    CHECK(Take() == "destroyed hidden data-destroyed ");
    CHECK(town->GetEntities().empty());
}

TEST_CASE_FIXTURE(EntitiesTown, "views come five a frame, new things first and animals last") {
    auto add = [&](const char* type, const char* name, std::uint16_t id = 0) {
        Add(type, id)->OnThisEntityVisibility.Add(
            player, [name](EntityView*, bool) { calls += std::string(name) + " "; });
    };
    EntitiesController::OnLoaded.Add(player, [](EntitiesController*) { calls += "loaded"; });
    // The oldest of them all, so among the buildings its view comes last.
    add("bakery", "D", EntityID::GetValue(40, true));
    for (const char* name : {"A", "B", "C"}) add("house", name);
    add("sheep", "S");
    for (const char* name : {"H1", "H2", "H3", "H4", "H5", "H6", "H7"}) add("house", name);
    auto next = [&] {
        Frames(1);
        return Take();
    };
    // Twelve views at five a frame take three frames: 5, 5 and 2. The sheep was made before the H
    // houses and still comes after each building. OnLoaded follows the last view in the same
    // frame.
    CHECK(next() == "H7 H6 H5 H4 H3 ");
    CHECK(next() == "H2 H1 C B A ");
    CHECK(next() == "D S loaded");
}

TEST_CASE_FIXTURE(EntitiesTown, "an entity that fails stops nobody else") {
    UseProbes();
    auto* broken = static_cast<ProbeEntity*>(Add("sheep"));
    broken->fails = true;
    auto* blind = static_cast<ProbeEntity*>(Add("sheep"));
    blind->breaksView = true;
    EntityBase* last = Add("sheep");
    ExpectError("sheep: no start today");
    ExpectError("View Object sheep got deleted");
    Frames(3);
    // Losing its view must still end the initialization, or the entity would stay in that state.
    CHECK_FALSE(blind->IsInitializing());
    CHECK(last->ViewObject);
}

TEST_CASE_FIXTURE(EntitiesTown, "one that can't be saved stays as it was, and all others are saved") {
    UseProbes();
    auto* old = static_cast<ProbeEntity*>(Add("sheep"));
    // This save gives the old sheep a record to fall back on. Its later move to 5, 5 can't be
    // saved, so x and z stay 0 in the expected text. The young sheep has no earlier record and is
    // written with number, type and place but without "wool".
    town->Serialize();
    old->SetViewObjectPosition({5, 0, 5});
    auto* young = static_cast<ProbeEntity*>(Add("sheep"));
    old->fails = young->fails = true;
    Add("house");
    ExpectError("no save today");
    // The second save must give the same text, so the fallback itself isn't used up or spoilt by
    // the first.
    for (int save = 0; save < 2; ++save) {
        CHECK(
            town->Serialize().ToJson().find(
                R"([{"eId":20,"sId":102,"x":0,"z":0,"wool":true},{"eId":22,"sId":102,"x":0,"z":0},{"eId":24,)") !=
            std::string::npos);
    }
}

TEST_CASE_FIXTURE(EntitiesTown, "an entity may end itself while it starts or is shown") {
    UseProbes();
    ExpectError("got deleted during initialization");
    for (const char* hook : {"start ", "data-view ", "script ", "view ", "data-state "}) {
        mortal = Add("sheep");
        deadly = hook;
        Ref<EntityBase> other = Add("sheep");
        Frames(3);
        CHECK_FALSE(mortal);
        CHECK(other->ViewObject);
        // Entities of earlier rounds stay in the town, so the newest is looked for at the end of
        // the list.
        CHECK(town->GetEntities().back() == other);
    }
}

TEST_CASE_FIXTURE(EntitiesTown, "an entity that ends itself while it is read takes nobody with it") {
    UseProbes();
    // The entity comes into being during the read, so it can be marked no sooner than in this
    // event. Once the first is gone, mortal is empty again and the second gets marked. That one
    // has no "cm" in its record, so the deadly hook isn't called for it.
    EntityBase::OnEntityCreate.Add(player, [](EntityBase* entity) {
        if (!mortal) mortal = entity;
    });
    mortal = nullptr;
    deadly = "data-read ";
    std::string sheep = std::to_string(Row("sheep")->id);
    Read(JsonObject::FromJson(R"({"v":3,"max":30,"list":[{"eId":40,"sId":)" + sheep +
                              R"(,"cm":{"PRB":{},"MAP":{}}},{"eId":42,"sId":)" + sheep + "}]}"));
    REQUIRE(town->GetEntities().size() == 1);
    CHECK(town->GetEntities()[0]->ID() == 42);
}

TEST_CASE_FIXTURE(EntitiesTown, "a sale is completed whoever fails on the way") {
    ExpectError("no farewell");
    Ref<EntityBase> house = Add("house");
    Ref<SceneObject> view = house->ViewObjectCreate()->GetObject();
    // The handler throws in the middle of the sale. The house and its view must still go, and the
    // price of 10 must still be paid, for a total of 110.
    EntityBase::OnEntityDestroy.Add(player,
                                    [](EntityBase*, bool) { throw std::runtime_error("no farewell"); });
    town->SaleEntity(house, Item::Make(coins, 10));
    Frames(1);
    CHECK_FALSE(house);
    CHECK_FALSE(view);
    CHECK(items->Coins()->Count == 110);
}

TEST_CASE_FIXTURE(EntitiesTown, "what comes when the town has just been shown is shown too") {
    EntityBase* late = nullptr;
    EntitiesController::OnLoaded.Add(player, [&](EntitiesController*) {
        // The check keeps it at one house, even if the event is raised again for the late one.
        if (!late) late = Add("house");
    });
    Add("house");
    Frames(5);
    REQUIRE(late);
    CHECK(late->ViewObject);
}

TEST_CASE_FIXTURE(EntitiesTown, "what a starting entity brings starts with it, before any view") {
    UseProbes();
    static_cast<ProbeEntity*>(Add("sheep"))->brings = true;
    Take();
    Frames(1);
    // The second sheep is created inside the first one's start. It is started in the same frame,
    // before "data-view" opens the first view.
    CHECK(Take().starts_with("start data init created start data-view "));
    CHECK(town->GetEntities()[1]->ViewObject);
}

TEST_CASE_FIXTURE(EntitiesTown, "one that is made while others are shown starts before it is seen too") {
    UseProbes();
    // Eight houses are more than the five views of one frame, so three still wait when the sheep
    // is added.
    for (int i = 0; i < 8; ++i) Add("house");
    Frames(1);
    calls.clear();
    Add("sheep");
    Frames(5);
    // Without this, a missing view would pass the next check, since npos is greater than any
    // position found.
    REQUIRE(calls.find("view ") != std::string::npos);
    CHECK(calls.find("start ") < calls.find("view "));
    for (const Ref<EntityBase>& entity : town->GetEntities()) CHECK(entity->ViewObject);
}

TEST_CASE_FIXTURE(EntitiesTown, "a view can be refused, and asked for again") {
    EntityBase* house = Add("house");
    bool isAllowed = false;
    // The handler reads the variable at the time of asking, so the same handler refuses at first
    // and agrees later.
    house->OnThisVisibilityConfirm.Add(player, [&](EntityBase*) { return isAllowed; });
    Frames(2);
    CHECK_FALSE(house->ViewObject);
    isAllowed = true;
    CHECK(house->ViewObjectCreate());
}

TEST_CASE_FIXTURE(EntitiesTown, "a child's view hangs below its parent's, which is built for it") {
    EntityBase* yard = Add("bakery");
    EntityBase* hen = Add("house");
    hen->SetParent(yard);
    // Asking for the child's view builds the parent's first, since the child's has to hang below
    // it. The position asked for is kept all the same.
    hen->ViewObjectCreate(Vector3(1, 0, 2));
    REQUIRE(yard->ViewObject);
    CHECK(hen->ViewGameObject()->GetParent() == yard->ViewObject->ChildNode());
    CHECK(hen->ViewObjectPosition() == Vector3(1, 0, 2));
}

TEST_CASE_FIXTURE(EntitiesTown, "a town that is turned and moved keeps its entities in place") {
    town->GetObject()->SetPosition({100, 0, 0});
    town->GetObject()->SetRotation(Quaternion::Euler({0, 90, 0}));
    EntityBase* house = Add("house");
    house->ViewObjectCreate(Vector3(3, 0, 4));
    // With the view gone, the position has to come from the entity itself.
    house->ViewObjectDestroy();
    CHECK(house->ViewObjectPosition() == Vector3(3, 0, 4));
    JsonObject saved = town->Serialize();
    // Loading and saving twice shows that the town's turn and shift aren't added again with each
    // round.
    for (int load = 0; load < 2; ++load) {
        Read(saved);
        Frames(2);
        CHECK(town->Serialize().ToJson() == saved.ToJson());
    }
}

TEST_CASE_FIXTURE(EntitiesTown, "numbers are used again, and never twice") {
    EntityBase* first = Add("house");
    EntityBase* second = Add("house");
    CHECK(first->IDLocal() == 10);
    first->Destroy(false, true);
    second->Destroy(false, true);
    // Freed numbers are listed as local ones and given out again in this order, before a new
    // number is used.
    CHECK(town->Serialize().ToJson().find("\"fid\":[10,11]") != std::string::npos);
    CHECK(Add("house")->ID() == EntityID::GetValue(10, false));
    CHECK(Add("house")->ID() == EntityID::GetValue(11, false));

    // The last number is given away; nothing is left behind by an entity that can't have one.
    Read(JsonObject::FromJson(R"({"v":3,"max":32767,"list":[{"eId":40,"sId":100,"x":1,"z":2}]})"));
    // "max" is the next number to give, and 32767 is the last. The one read and the one made here
    // are the two left in the town after the failed attempt.
    CHECK(Add("house")->IDLocal() == 32767);
    ExpectError("No number is left");
    CHECK(Add("bakery") == nullptr);
    CHECK(town->GetEntities().size() == 2);
}

TEST_CASE_FIXTURE(EntitiesTown, "whatever numbers a damaged save names, each building has one of its own") {
    ExpectError("already exists");
    // The saved eId is twice the local number, so 40 and 42 stand for 20 and 21. The first case
    // has a "max" below numbers in use, the second has one beyond the limit, and the third lists
    // used numbers as free, along with 99, which lies above its "max".
    for (const char* numbers : {R"("max":10)", R"("max":60000)", R"("max":21,"fid":[20,21,99])"}) {
        CAPTURE(numbers);
        Read(JsonObject::FromJson(
            std::string(R"({"v":3,)") + numbers +
            R"(,"list":[{"eId":40,"sId":100},{"eId":40,"sId":100,"x":5},{"eId":42,"sId":100},)"
            // As if it had stood there from the start.
            R"({"eId":43,"sId":100}]})"));
        for (int i = 0; i < 3; ++i) REQUIRE(Add("house"));
        // Writing and reading once more shows that the repaired numbers no longer clash. Four
        // buildings read and three added make 7. The first holder of 40, at x 0, keeps it, and the
        // second gets another.
        Read(JsonObject::FromJson(town->Serialize().ToJson()));
        CHECK(town->GetEntities().size() == 7);
        CHECK(town->GetEntityByID(40)->ViewObjectPosition().x == 0);
    }
}

TEST_CASE_FIXTURE(EntitiesTown, "default entities hide behind others until those are gone") {
    auto& defaults = const_cast<std::vector<EntityDefaultRecord>&>(EntitiesController::Defaults());
    const EntityData* house = Row("house");
    // While 21 stands, the two it owns are held back, so a new town shows 21 alone.
    defaults = {{.ID = 21, .Entity = house, .Position = {5, 0, 5}, .Owns = {23, 25}},
                {.ID = 23, .Entity = house, .Parent = 21},
                {.ID = 25, .Entity = house, .Parent = 21}};
    auto reload = [&](const JsonObject& section) {
        Read(section);
        std::string ids;
        for (const Ref<EntityBase>& entity : town->GetEntities()) ids += std::to_string(entity->ID()) + " ";
        return ids;
    };
    CHECK(reload(nullptr) == "21 ");
    // At its authored place a default entity has nothing to say.
    CHECK(town->Serialize().ToJson().find(R"("list":[{"eId":21}])") != std::string::npos);
    town->SaleEntity(town->GetEntityByID(21), Item::Make(coins, 10));
    // The sale removes 21 and brings out 23 and 25 at once. "rem" remembers the removal; without
    // it the next load would put 21 back and hide them again.
    CHECK(town->GetEntities().size() == 2);
    JsonObject saved = town->Serialize();
    CHECK(saved.ToJson().find("\"rem\":[21]") != std::string::npos);
    CHECK(reload(saved) == "23 25 ");
}

TEST_CASE_FIXTURE(EntitiesTown, "a default entity knows below what its author has put it") {
    auto& defaults = const_cast<std::vector<EntityDefaultRecord>&>(EntitiesController::Defaults());
    defaults = {{.ID = 21, .HierarchyParent = player->GetObject()}, {.ID = 23}};
    CHECK(EntitiesController::GetOriginalParent(21) == player->GetObject());
    // 23 has a record without a parent, and 25 has no record at all. Both give null.
    for (std::uint16_t other : {23, 25}) CHECK_FALSE(EntitiesController::GetOriginalParent(other));
}

TEST_CASE_FIXTURE(EntitiesTown, "temporary entities leave no trace but their numbers") {
    auto& defaults = const_cast<std::vector<EntityDefaultRecord>&>(EntitiesController::Defaults());
    const EntityData* house = Row("house");
    defaults = {{.ID = 21, .Entity = house, .SerializedInfo = "IsTemporary yes"},
                {.ID = 23, .Entity = house, .OnlyFromVersion = GameVersion(1, 5)}};
    Read(nullptr);
    CHECK(town->GetEntities().size() == 2);
    Add("house")->IsTemporary = true;
    JsonObject saved = town->Serialize();
    // The temporary house used number 10, so "max" is 11 and 10 is listed as free, but the house
    // itself isn't saved. The temporary default entity 21 is written as removed.
    CHECK(saved.ToJson() == R"({"max":11,"list":[{"eId":23}],"stlist":[],"rem":[21],"fid":[10],"v":3})");

    player->VersionLoaded = GameVersion(1, 4);
    Read(JsonObject::FromJson(R"({"v":3,"max":10,"fid":[14,14]})"));
    // With 1.4 as the loaded version, 23 isn't placed, since it is meant for 1.5 onwards, and is
    // written as removed. The doubled 14 is kept once.
    CHECK(town->Serialize().ToJson() == R"({"max":10,"list":[],"stlist":[],"rem":[23,21],"fid":[14],"v":3})");
}

TEST_CASE_FIXTURE(EntitiesTown, "the town knows what it can make") {
    using Result = EntitiesController::ProduceableResult;
    Ruin* early = BuildRuin(Row("bakery"));
    const ItemData* product = ItemDatabase::instance()->Item(bread);
    CHECK(town->IsProduceable(ItemDatabase::instance()->Item(wood)) == Result::Unknown);
    // Unknown means that nothing in the town makes the item. Unavailable means that a maker exists
    // but can't work yet.
    CHECK(town->IsProduceable(product) == Result::Unavailable);
    Ruin* late = BuildRuin(Row("bakery"));
    CHECK(town->IsProduceable(product) == Result::Unavailable);
    for (Ruin* ruin : {early, late}) {
        ruin->isRepaired = true;
        ruin->OnRepaired(ruin);
        // One repaired bakery is enough: in the first round the late one is still a ruin.
        CHECK(town->IsProduceable(product) == Result::Available);
    }
    town->AddEntityInStorage(early);
    CHECK(town->IsProduceable(product) == Result::Available);
    late->Destroy(false, true);
    // The early bakery is repaired but in storage, and there it doesn't count. It mattered as
    // little before, when the late one was still standing.
    CHECK(town->IsProduceable(product) == Result::Unavailable);
}

TEST_CASE_FIXTURE(EntitiesTown, "running numbers go on from what was read") {
    EntityData* row = Row("sheep");
    SetAnimalComponent(Create<ComponentEntityId>());
    // The row is marked as changed after its category got the new component and before its
    // settings are asked for.
    row->SetChanged();
    auto* settings = row->GetSettings<ComponentEntityIdSettings>();
    CHECK(settings->GetNextId() == 10);
    CHECK(settings->GetNextId() == 11);
    Add("sheep")->GetData<ComponentEntityIdData>()->Deserialize({{"id", 40}});
    // Reading 40 moves the counter past it, so the next number can't repeat one from a save.
    CHECK(settings->GetNextId() == 41);
}

TEST_CASE_FIXTURE(EntitiesTown, "what this version doesn't know in a record stays there") {
    // The record is looked for as one unbroken text, so the unknown key "later" must keep its
    // value and its place after the known ones.
    std::string text = R"({"eId":40,"sId":100,"x":1,"z":2,"cm":{"MAP":{"f":true}},"later":[1,2]})";
    Read(JsonObject::FromJson(R"({"v":3,"max":21,"list":[)" + text + "]}"));
    CHECK(town->Serialize().ToJson().find(text) != std::string::npos);
}
