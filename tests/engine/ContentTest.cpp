/*
 * Reads small texts in the game's content language and checks the assets and templates that come
 * of them, or the faults. Fruit, Portion and Branch exist only for this: between them they have
 * fields of the kinds that the texts use. The fixture registers the two classes and empties the
 * content before and after each test. A test then calls Content::Read, whose second argument is
 * the name that faults begin with, and looks up the results or compares Content::Faults.
 */
#include "engine/content/Content.h"

#include <doctest/doctest.h>

#include "engine/RegisterClasses.h"
#include "engine/base/Fields.h"
#include "engine/base/LogWatch.h"
#include "engine/scene/SceneObject.h"

namespace {

// The values are single bits, so that Sweet|Sour can be 3.
enum class Taste { Sweet = 1, Sour = 2 };

// A record in a list. The order in Fields is the order of values on a line such as "- 3 kilo", and
// the defaults show up where a line leaves something out.
struct Portion {
    int count = 1;
    std::string unit = "piece";
    void Fields(FieldVisitor& fields) { fields("count", count)("unit", unit); }
};

// An asset with many kinds of fields. The weight is a single byte, so 200 fits and 300 is a fault.
struct Fruit : DataAsset {
    std::string label;
    std::uint8_t weight = 0;
    float price = 0;
    bool ripe = false;
    Taste taste = Taste::Sweet;
    Color color;
    std::vector<int> months;
    std::vector<Portion> portions;
    const Fruit* cousin = nullptr;
    Ref<SceneObject> tree;
    void Fields(FieldVisitor& fields) override {
        fields("label", label)("weight", weight)("price", price)("ripe", ripe)("taste", taste)("color",
                                                                                               color);
        fields("months", months)("portions", portions)("cousin", cousin)("tree", tree);
    }
};

// A component with links to an object and to another component, to see where they point after
// copying.
struct Branch : Component {
    Ref<SceneObject> leaf;
    Ref<Branch> other;
    int length = 0;
    std::vector<Portion> yields;
    void Fields(FieldVisitor& fields) override {
        fields("leaf", leaf)("other", other)("length", length)("yields", yields);
    }
};

struct Fixture {
    // This runs for each test, so the same classes are added many times. Clearing keeps assets of
    // one test from being doubles in the next.
    Fixture() {
        Classes::Add<Fruit, DataAsset>();
        Classes::Add<Branch, Component>();
        Content::Clear();
    }
    ~Fixture() { Content::Clear(); }
};

}  // namespace

// These are the names that a text may use, and that the fault about "Salty" lists. A
// specialization can't stand in the unnamed namespace above.
template <>
inline constexpr auto enumMembers<Taste> = Members<Taste>({{"Sweet", 1}, {"Sour", 2}});

TEST_CASE_FIXTURE(Fixture, "every kind of field is read, and assets may name each other in any order") {
    // The plum names cherry and plum_tree before they are written, so names can be resolved only
    // once the whole text is known.
    CHECK(Content::Read(R"(
Fruit plum               # the first
    label Plums, "fresh"
    weight 200
    price 2.5
    ripe yes
    taste Sweet|Sour
    color #ff000080
    months 8 9
    portions
        - 3 kilo
        -
            unit "half a crate"
    cousin cherry
    tree plum_tree
Fruit cherry
template plum_tree
    position 1 2 3
    object twig
    component Branch
        leaf twig
)",
                        "test"));
    auto* plum = Content::Find<Fruit>("plum");
    REQUIRE(plum);
    // A text goes to the end of its line, with commas and quotes inside it.
    CHECK(plum->label == "Plums, \"fresh\"");
    CHECK(plum->weight == 200);
    CHECK(plum->price == 2.5f);
    CHECK(plum->ripe);
    CHECK(int(plum->taste) == 3);
    // The last two digits are the opacity: hexadecimal 80 is 128.
    CHECK(plum->color == Color(1, 0, 0, 128 / 255.0f));
    CHECK(plum->months == std::vector<int>{8, 9});
    REQUIRE(plum->portions.size() == 2);
    CHECK(plum->portions[0].count == 3);
    CHECK(plum->portions[0].unit == "kilo");
    // The second record names only its unit, so the count keeps its default.
    CHECK(plum->portions[1].count == 1);
    CHECK(plum->portions[1].unit == "half a crate");
    CHECK(plum->cousin == Content::Find<Fruit>("cherry"));
    CHECK(plum->tree == Content::Template("plum_tree"));
    CHECK(plum->tree->LocalPosition() == Vector3(1, 2, 3));
    CHECK(plum->tree->GetComponent<Branch>()->leaf == plum->tree->GetChild(0));
}

TEST_CASE_FIXTURE(Fixture, "a copy of a template overrides what it names and keeps its own links") {
    // The orchard copies the tree before the tree is written. What First names below "copy"
    // changes its own copy; Second stays as the template is.
    CHECK(Content::Read(R"(
template orchard
    copy tree First
        component Branch
            length 9
            yields
                - 3
        object twig
            position 5 0 0
    copy tree Second
template tree
    component Branch
        length 4
        yields
            - 7 kilo
        leaf twig
        other twig
    object twig
        component Branch
)",
                        "test"));
    SceneObject* first = Content::Template("orchard")->FindChild("First");
    SceneObject* second = Content::Template("orchard")->FindChild("Second");
    // Naming the component again has changed the copied one and added none.
    CHECK(first->GetComponents<Branch>().size() == 1);
    CHECK(first->GetComponent<Branch>()->length == 9);
    // A list is replaced as a whole. The new record starts from Portion's defaults, so its unit is
    // "piece" and not the template's "kilo".
    CHECK(first->GetComponent<Branch>()->yields.at(0).count == 3);
    CHECK(first->GetComponent<Branch>()->yields.at(0).unit == "piece");
    // The links lead to the copy's own twig, not to that of the template.
    CHECK(first->GetComponent<Branch>()->leaf == first->GetChild(0));
    CHECK(first->GetComponent<Branch>()->other == first->GetChild(0)->GetComponent<Branch>());
    CHECK(first->GetChild(0)->LocalPosition() == Vector3(5, 0, 0));
    CHECK(second->GetComponent<Branch>()->length == 4);
    CHECK(second->GetChild(0)->LocalPosition() == Vector3(0, 0, 0));
}

TEST_CASE_FIXTURE(Fixture, "every fault is reported with its place, and the rest is still read") {
    auto watch = Log::Watch([](LogType, std::string_view) {}, true);
    CHECK(!Content::Read(R"(Vegetable leek
Fruit fig
    weight 300
    pryce 3
    ripe perhaps
    taste Salty
    cousin banana
    color 1 0.5
    price 4 5
    label Figs
template bush
    component Twig
    component Branch
        other bush/flower
        length x
Fruit fig
)",
                         "test"));
    // The order isn't that of the lines. Unknown classes and doubles at the top level come first
    // (1 and 16), then the template, with its link (14) after its plain values (12 and 15), and
    // last the fields of the fig.
    std::vector<std::string> expected{
        "test:1: There is no class \"Vegetable\". Is it registered in its folder's RegisterClasses.cpp?",
        "test:16: There is another Fruit \"fig\"",
        "test:12: There is no class \"Twig\". Is it registered in its folder's RegisterClasses.cpp?",
        "test:15: \"x\" is no fitting whole number",
        "test:14: There is no object or template \"bush/flower\", and it is no kind of Branch",
        "test:3: \"300\" is no fitting whole number",
        "test:4: Fruit has no field \"pryce\"",
        "test:5: \"perhaps\" is neither yes nor no",
        "test:6: \"Salty\" is none of Sweet Sour",
        "test:7: There is no Fruit \"banana\"",
        "test:8: \"color\" needs a colour such as #b0a090, or 4 numbers",
        "test:9: \"5\" is one value too many",
    };
    CHECK(Content::Faults() == expected);
    // The first fig stays, and its label is read although seven lines before it have faults.
    CHECK(Content::Find<Fruit>("fig")->label == "Figs");
}

TEST_CASE_FIXTURE(Fixture, "lines that can't be meant as they stand are reported") {
    struct {
        const char* text;
        const char* fault;
    } cases[] = {
        {"Fruit fig\n\tweight 3\n", "test:2: Lines are indented with blanks, not with tabs"},
        {"Fruit fig\n    label \"Figs\n", "test:2: A quote isn't closed"},
        {"Fruit fig\n    weight 3\n  label Figs\n", "test:3: This line is indented unlike those beside it"},
        {"Fruit fig\n    weight 3\n      label Figs\n",
         "test:3: \"weight\" has nothing that could stand below it"},
        {"template tree\n    object twig\ntemplate old_tree\n    like tree\n    object twig/leaf\n",
         "test:5: There is no \"twig/leaf\" here to be changed"},
        {"template leaf\ntemplate twig\n    copy leaf\ntemplate tree\n    like twig\n    copy leaf\n",
         "test:6: The template has \"leaf\" already: \"object\" changes it"},
        {"Fruit fig\n    weight 3\n    weight 4\n", "test:3: \"weight\" is written twice"},
        {"Fruit fig\n    portions unit cuont\n        - box 3\n",
         "test:2: The records of this list have no field \"cuont\""},
    };
    auto watch = Log::Watch([](LogType, std::string_view) {}, true);
    for (const auto& [text, fault] : cases) {
        // Without this, assets and faults of the case before would be mixed in.
        Content::Clear();
        CHECK(!Content::Read(text, "test"));
        REQUIRE(!Content::Faults().empty());
        // Only the first is compared, since one mistake may bring on others.
        CHECK(Content::Faults()[0] == fault);
    }
}

TEST_CASE_FIXTURE(Fixture, "a record that is shared is checked like any other") {
    // MeshRenderer is a class of the engine, which the fixture doesn't register.
    RegisterEngineClasses();
    auto watch = Log::Watch([](LogType, std::string_view) {}, true);
    // Seven lines, the mesh on the third. Faults of the finished record are reported there, not at
    // the line that is added as the eighth.
    const std::string triangle = R"(template hill
    component MeshRenderer
        mesh
            vertices
                - 0 0 0
                - 1 0 0
                - 0 1 0
)";
    // Three vertices have the numbers 0 to 2, so a part can't name 3. Eight numbers make four
    // pairs of uv, one more than there are vertices.
    for (auto [line, fault] :
         {std::pair("parts\n                - 0 1 3\n", "test:3: There is no vertex 3 of 3, counted from 0"),
          {"uv 0 0 1 0 0 1 1 1\n", "test:3: \"uv\" has 4 for 3 vertices"}}) {
        Content::Clear();
        // The 12 blanks put the added line beside "vertices".
        CHECK(!Content::Read(triangle + "            " + line, "test"));
        CHECK(Content::Faults() == std::vector<std::string>{fault});
    }
}

TEST_CASE_FIXTURE(Fixture, "a list may name the columns of its records") {
    // The columns are named in the other order than in Portion::Fields, so "box 3" is a unit and
    // then a count. "bag" leaves the last column out, which keeps the default of 1.
    CHECK(Content::Read("Fruit fig\n    portions unit count\n        - box 3\n        - bag\n", "test"));
    const std::vector<Portion>& portions = Content::Find<Fruit>("fig")->portions;
    REQUIRE(portions.size() == 2);
    CHECK(portions[0].count == 3);
    CHECK(portions[1].unit == "bag");
    CHECK(portions[1].count == 1);
}

TEST_CASE_FIXTURE(Fixture, "an asset may begin with what another one has") {
    // The quince begins with the pear, and the pear with the apple, though each is written after
    // or before the other as it happens. The weight comes down from the apple over two steps, the
    // quince's own price wins, and the pear's months replace the apple's instead of joining them.
    CHECK(Content::Read(R"(
Fruit quince
    like pear
    price 3
Fruit apple
    weight 7
    price 1
    months 8 9
    portions
        - 2 slices
Fruit pear
    like apple
    months 9
)",
                        "test"));
    auto* quince = Content::Find<Fruit>("quince");
    CHECK(quince->weight == 7);
    CHECK(quince->price == 3);
    CHECK(quince->months == std::vector{9});
    CHECK(quince->portions.at(0).unit == "slices");
    auto watch = Log::Watch([](LogType, std::string_view) {}, true);
    // Two fruits that begin with each other must end in a fault and not in an endless loop. The
    // third names one that doesn't exist.
    CHECK_FALSE(Content::Read("Fruit a\n    like b\nFruit b\n    like a\nFruit c\n    like d\n", "more"));
}

TEST_CASE_FIXTURE(Fixture, "a copy's components of one class are changed in their order") {
    // The first "component Branch" below "like" changes the first copied one, the second the
    // second. The third finds none left to change, so it adds one: lengths 1 and 2 become 5, 6 and
    // 7.
    CHECK(Content::Read(R"(
template tree
    component Branch
        length 1
    component Branch
        length 2
template old_tree
    like tree
    component Branch
        leaf old_tree
        length 5
    component Branch
        length 6
    component Branch
        length 7
)",
                        "test"));
    SceneObject* tree = Content::Template("old_tree");
    std::vector<int> lengths;
    for (Branch* branch : tree->GetComponents<Branch>()) lengths.push_back(branch->length);
    CHECK(lengths == std::vector<int>{5, 6, 7});
    // A template may name itself, and the link leads to its own root.
    CHECK(tree->GetComponent<Branch>()->leaf == tree);
}
