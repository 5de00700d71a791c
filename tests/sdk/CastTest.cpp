#include "sdk/Scripts/Tools/Cast.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"

#include <doctest/doctest.h>

#include <cmath>

#include "engine/base/ClassInfo.h"
#include "engine/base/LogWatch.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Tools/CustomEnum.h"
#include "sdk/Scripts/Tools/ISerializable.h"

using Extensions::Cast;
using Extensions::CastNew;

namespace {

enum class Season : std::uint8_t { Spring = 1, Summer = 2, Autumn = 3, Winter = 4 };

struct Crate {
    virtual ~Crate() = default;
    int size = 1;
};

struct PaintedCrate : Crate {
    int colour = 2;
};

struct Reward : ISerializable<JsonObject> {
    int count = 3;
    JsonObject Serialize() override { return {{"c", count}}; }
    void Deserialize(const JsonObject& data) override { count = JSONHelper::Get(data, "c", 3); }
};

struct Tree : Object {
    Tree() = default;
};

}  // namespace

template <>
inline constexpr auto enumMembers<Season> =
    Members<Season>({{"Spring", 1}, {"Summer", 2}, {"Autumn", 3}, {"Winter", 4}});

TEST_CASE("loose values become whole numbers") {
    struct Row {
        LooseValue value;
        int expected;
    };
    for (const Row& row :
         {Row{7, 7}, Row{7.6, 8}, Row{2.5, 2}, Row{3.5, 4}, Row{-2.5f, -2}, Row{"7", 7}, Row{" 12 ", 12},
          Row{"12.0", -1}, Row{"x", -1}, Row{true, 1}, Row{nullptr, -1}, Row{2147483648, -1},
          Row{-2147483648, INT32_MIN}, Row{1e10, -1}, Row{double(NAN), -1}, Row{Season::Autumn, 3},
          Row{JsonObject(), -1}, Row{std::uint64_t(-1), -1}}) {
        CHECK(Cast<int>(row.value, -1) == row.expected);
    }
    CHECK(Cast<std::uint8_t>(256, 9) == 9);
    CHECK(Cast<std::uint16_t>(65535) == 65535);
    CHECK(Cast<std::uint64_t>(std::uint64_t(-1)) == std::uint64_t(-1));
}

TEST_CASE("loose values become flags, fractions and texts") {
    for (const char* text : {"true", "TRUE", " True "}) CHECK(Cast<bool>(text));
    CHECK(Cast<bool>("yes", true));
    CHECK(!Cast<bool>("false", true));
    CHECK(!Cast<bool>(0, true));
    CHECK(Cast<bool>(2));

    CHECK(Cast<float>("1,000.5") == 1000.5f);
    CHECK(Cast<float>("1.5e2") == 150);
    CHECK(Cast<float>("1e39", 7) == 7);
    CHECK(Cast<float>(1e39) == INFINITY);

    CHECK(Cast<std::string>(5) == "5");
    CHECK(Cast<std::string>(false) == "False");
    CHECK(Cast<std::string>(1.0 / 3) == "0.333333333333333");
    CHECK(Cast<std::string>(Season::Winter) == "Winter");
    CHECK(Cast<std::string>(JsonArray(), "none") == "none");
}

TEST_CASE("loose values become enumerations") {
    struct Row {
        LooseValue value;
        Season expected;
    };
    for (const Row& row :
         {Row{"Autumn", Season::Autumn}, Row{"autumn", Season::Winter}, Row{3, Season::Autumn},
          Row{" Spring , Summer ", Season::Autumn}, Row{"2", Season::Summer}, Row{"259", Season::Winter},
          Row{3.0, Season::Winter}, Row{256 + 3, Season::Autumn}, Row{true, Season::Spring},
          Row{"Spring,", Season::Winter}, Row{"", Season::Winter}}) {
        CHECK(Cast<Season>(row.value, Season::Winter) == row.expected);
    }
    CHECK(Cast("Autumn", castType<Season>, "none").AsText() == "none");
    CHECK(Cast(3, castType<Season>).AsEnumeration() == &EnumTypeOf<Season>());
    CHECK(Cast("12", castType<int>).AsInteger() == 12);
}

TEST_CASE("a record comes back as itself, or as a new one") {
    auto crate = std::make_shared<PaintedCrate>();
    LooseValue value = crate;
    CHECK(Cast<std::shared_ptr<PaintedCrate>>(value) == crate);
    CHECK(Cast<std::shared_ptr<Crate>>(value) == crate);
    CHECK(!Cast<std::shared_ptr<Reward>>(value));
    CHECK(!Cast<JsonObject>(value));

    std::string log;
    auto watch = Log::Watch([&](LogType, std::string_view line) { log += line; }, true);
    CHECK(CastNew<std::shared_ptr<Crate>>(nullptr)->size == 1);
    CHECK(CastNew<std::shared_ptr<Crate>>(5)->size == 1);
    CHECK(CastNew<JsonArray>(5).Count() == 0);
    CHECK(log.empty());
    CHECK(CastNew<JsonObject>(JsonArray()));
    CHECK(log == "Unable to convert fromJsonArray to JsonObject");

    std::vector<int> numbers;
    Extensions::AddCast(numbers, 5);
    CHECK(numbers == std::vector{5});
    CHECK_THROWS_AS(Extensions::AddCast(numbers, "5"), std::bad_cast);
}

TEST_CASE("an engine object comes back as itself while it lives") {
    Tree* tree = Create<Tree>();
    LooseValue value = static_cast<const Tree*>(tree);
    CHECK(Cast<const Tree*>(value) == tree);
    CHECK(Cast<Ref<Object>>(value) == tree);
    CHECK(!Cast<Ref<Component>>(value));
    DestroyNow(tree);
    CHECK(!Cast<Ref<Tree>>(value));
    FreeDestroyedObjects();
}

TEST_CASE("a text-valued enumeration converts like its text") {
    CHECK(CustomEnum<>().ToString() == "null");
    CHECK(CustomEnum<>("speedup").ToString() == "speedup");
    CHECK(Cast<int>(CustomEnum<>("12")) == 12);
}

TEST_CASE("records are read leniently") {
    JsonObject json{{"n", 7}, {"text", "x"}, {"none", nullptr}, {"list", JsonArray()}};
    CHECK(JSONHelper::Get(json, "n", 5) == 7);
    for (const char* key : {"text", "none", "list", "missing"}) CHECK(JSONHelper::Get(json, key, 5) == 5);
    CHECK(JSONHelper::Get(nullptr, "n", 5) == 5);
    CHECK(JSONHelper::Get(json, "n", "") == "7");
    CHECK(!JSONHelper::Get<JsonObject>(json, "list"));

    int count = 3;
    JSONHelper::Get(json, "missing", &count);
    JSONHelper::Get(json, "text", &count);
    CHECK(count == 3);
    JSONHelper::Get(json, "n", &count);
    CHECK(count == 7);
    CHECK(JSONHelper::GetForced<JsonArray>(json, "missing"));
}

TEST_CASE("lists of records survive the way to text and back") {
    std::vector<std::shared_ptr<Reward>> rewards = {std::make_shared<Reward>(), std::make_shared<Reward>()};
    rewards[1]->count = 8;
    JsonObject json{{"r", _ISerializeableHelpers::Serialize(rewards)}};
    CHECK(json.ToJson() == R"({"r":[{"c":3},{"c":8}]})");

    auto read = _ISerializeableHelpers::Deserialize<std::shared_ptr<Reward>>(json, "r");
    REQUIRE(read.size() == 2);
    CHECK(read[1]->count == 8);
    CHECK(_ISerializeableHelpers::Deserialize<Reward>(json, "missing").empty());
    CHECK(_ISerializeableHelpers::Deserialize<Reward>(JsonArray::FromJson("[{},null]")).size() == 2);
    CHECK_THROWS(_ISerializeableHelpers::Deserialize<Reward>(JsonArray::FromJson("[5]")));

    JsonArray numbers = JsonArray::FromJson(R"([1,"2",3.5,"x"])");
    CHECK(_ISerializeableHelpers::FromJsonArray<int>(numbers) == std::vector{1, 2, 4, 0});
    CHECK(_ISerializeableHelpers::ToJsonArray(std::vector<std::string>{"a", "b"}).ToJson() == R"(["a","b"])");
}
