#include "engine/base/Object.h"

#include <algorithm>
#include <vector>

#include "engine/base/ClassInfo.h"
#include "engine/base/Memory.h"
#include "engine/base/Ref.h"
#include "engine/base/Time.h"

namespace {

struct Condemned {
    double time;
    Ref<Object> object;
};

struct Table {
    // Slot 0 stands for none: its generation differs from the 0 of an empty handle.
    std::vector<std::uint32_t> generations{1};
    std::vector<std::uint32_t> freeSlots;
    std::vector<Condemned> condemned;
    std::vector<Object*> dead;
};

Table& GetTable() {
    static Table* table = new Table;
    return *table;
}

}  // namespace

std::uint32_t* ObjectTable::generations = GetTable().generations.data();

ObjectHandle ObjectTable::Enter() {
    Table& table = GetTable();
    if (!table.freeSlots.empty()) {
        std::uint32_t slot = table.freeSlots.back();
        table.freeSlots.pop_back();
        return {slot, table.generations[slot]};
    }
    table.generations.push_back(1);
    generations = table.generations.data();
    return {std::uint32_t(table.generations.size() - 1), 1};
}

void ObjectTable::Leave(Object* object) {
    Table& table = GetTable();
    std::uint32_t slot = object->Handle().slot;
    // A slot whose generations are used up is given up, or an ancient reference would read a stranger.
    if (++table.generations[slot] != 0) table.freeSlots.push_back(slot);
    table.dead.push_back(object);
}

Object::Object() : handle(ObjectTable::Enter()) {}

void* Object::operator new(std::size_t size) {
    return PoolAllocate(size);
}
void Object::operator delete(void* memory, std::size_t size) {
    PoolFree(memory, size);
}

std::string Object::DisplayName() const {
    return classInfo ? classInfo->name : "object";
}

void Object::Fields(FieldVisitor&) {}

void Object::Invalidate() {
    if (IsAlive()) ObjectTable::Leave(this);
}

void Destroy(Object* object, float seconds) {
    if (!object || !object->IsAlive()) return;
    GetTable().condemned.push_back({Time::Now() + std::max(seconds, 0.0f), object});
}

void DestroyNow(Object* object) {
    if (object && object->IsAlive()) object->Teardown();
}

void FreeDestroyedObjects() {
    Table& table = GetTable();
    // Destroy hooks may condemn further objects; those go in this same frame.
    for (std::size_t i = 0; i < table.condemned.size(); ++i) {
        if (table.condemned[i].time > Time::Now()) continue;
        DestroyNow(std::exchange(table.condemned[i].object, nullptr));
    }
    std::erase_if(table.condemned, [](const Condemned& entry) { return !entry.object; });

    while (!table.dead.empty()) {
        std::vector<Object*> dead = std::move(table.dead);
        table.dead.clear();
        for (Object* object : dead) delete object;
    }
}

void ThrowNullReference(const std::type_info& type) {
    throw NullReference(Classes::Get(type).name);
}
