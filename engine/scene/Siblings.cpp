#include "engine/scene/Siblings.h"

#include <algorithm>
#include <stdexcept>
#include <string>

#include "engine/scene/SceneObject.h"

bool Siblings::Has(const SceneObject* object) const {
    return object->place < objects.size() && objects[object->place].Get() == object;
}

SceneObject* Siblings::At(int index) const {
    std::span<const Ref<SceneObject>> all = All();
    if (index < 0 || std::size_t(index) >= all.size()) {
        throw std::out_of_range("There is no child " + std::to_string(index) + " among " +
                                std::to_string(all.size()));
    }
    return all[std::size_t(index)];
}

int Siblings::IndexOf(const SceneObject* object) const {
    if (!Has(object)) return -1;
    if (holes > 0) CloseHoles();
    return int(object->place - first);
}

void Siblings::Add(SceneObject* object) {
    if (objects.size() == objects.capacity() && first + holes > objects.size() / 2) CloseHoles();
    object->place = std::uint32_t(objects.size());
    objects.emplace_back(object);
}

void Siblings::Remove(const SceneObject* object) {
    if (!Has(object)) return;
    objects[object->place] = nullptr;
    ++holes;
    // Nobody has to move up at the ends: the list may be emptied from there with a look at it each time.
    for (; holes > 0 && !objects.back(); --holes) objects.pop_back();
    for (; holes > 0 && !objects[first]; --holes) ++first;
}

void Siblings::Move(SceneObject* object, int index) {
    if (!Has(object)) return;
    if (index >= Count() - 1) {
        Remove(object);
        return Add(object);
    }
    int from = IndexOf(object);
    int to = std::max(index, 0);
    auto begin = objects.begin() + first;
    if (from < to) {
        std::rotate(begin + from, begin + from + 1, begin + to + 1);
    } else {
        std::rotate(begin + to, begin + from, begin + from + 1);
    }
    for (int i = std::min(from, to); i <= std::max(from, to); ++i) begin[i]->place = first + std::uint32_t(i);
}

void Siblings::CloseHoles() const {
    std::erase_if(objects, [](const Ref<SceneObject>& object) { return !object; });
    first = holes = 0;
    for (std::uint32_t i = 0; i < objects.size(); ++i) objects[i]->place = i;
}
