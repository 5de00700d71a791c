#include "sdk/Scripts/Tools/ScriptInfo.h"

#include <doctest/doctest.h>

#include "engine/base/ClassInfo.h"
#include "engine/base/Fields.h"
#include "sdk/Scripts/Tools/TypeSerialized.h"

namespace {

class Animal : public Object {};
class Bird : public Animal {
public:
    virtual void Fly() = 0;
};
class Stork : public Bird {
    void Fly() override {}
};
class Sheep : public Animal {};
class apeLike : public Animal {};
class Stone : public Object {};

void RegisterAnimals() {
    Classes::Add<Animal, Object>();
    Classes::Add<Bird, Animal>();
    Classes::Add<Stork, Bird>();
    Classes::Add<Sheep, Animal>();
    Classes::Add<apeLike, Animal>();
    Classes::Add<Stone, Object>();
}

}  // namespace

TEST_CASE("the concrete subclasses of a class are listed by their paths") {
    RegisterAnimals();
    using Names = std::vector<std::string>;
    const ClassInfo& animal = ClassInfo::Of<Animal>();
    const ScriptInfo& info = ScriptInfo::Get(animal);
    CHECK(info.Names == Names{"noone", "apeLike", "Bird/Stork", "Sheep"});
    CHECK(&ScriptInfo::Get(animal, true) == &info);
    CHECK(ScriptInfo(animal, true, false).Names == Names{"Animal", "apeLike", "Bird/Stork", "Sheep"});

    CHECK(info.Item(2) == &ClassInfo::Of<Stork>());
    CHECK(info.Item(-1) == nullptr);
    CHECK(info.Item(4) == nullptr);
    CHECK(info.FindIndex(&ClassInfo::Of<Stone>()) == -1);
}

TEST_CASE("a class named in authored data is found again, a vanished one is none") {
    RegisterAnimals();
    // Stands for authored data: keeps the first name it meets and gives it to all later ones.
    struct Data : FieldVisitor {
        std::string text;
        void Visit(std::string_view, void* field, const FieldType&) override {
            std::string& name = *static_cast<std::string*>(field);
            if (text.empty()) text = name;
            name = text;
        }
    };
    TypeSerialized sheep = ClassInfo::Of<Sheep>(), stored, none;
    Data data;
    sheep.Fields(data);
    stored.Fields(data);
    CHECK(stored == sheep);
    CHECK(stored.ToString() == "Sheep");
    CHECK(stored != none);
    CHECK(none == nullptr);
    data.text = "Dodo";
    stored.Fields(data);
    CHECK(stored == none);
}
