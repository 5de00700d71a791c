#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/Hooks.h"

// Who gets a call in each frame, in the order of joining. Everyone notes a place here, -1 for none. Walking
// the list while it changes is safe: what joins waits for the next walk, what leaves makes a hole.
template <class T>
class CallList {
public:
    void Join(T* member, int& place) {
        place = int(members.size());
        members.push_back(member);
    }
    void Leave(int& place) {
        members[std::size_t(place)] = nullptr;
        hasHoles = true;
        place = -1;
    }

    template <class Call>
    void Walk(std::string_view hook, Call call) {
        std::size_t count = members.size();
        std::size_t i = 0;
        // The guard stands around the loop, not inside it, and the walk goes on behind whoever failed.
        while (i < count) {
            const Object* current = nullptr;
            Hooks::Guard(hook, current, [&] {
                while (i < count) {
                    T* member = members[i++];
                    if (!member) continue;
                    current = member;
                    call(*member);
                }
            });
        }
    }

    // Not during a walk. The members' places are found by the given function.
    template <class PlaceOf>
    void CloseHoles(PlaceOf placeOf) {
        if (!hasHoles) return;
        hasHoles = false;
        std::erase(members, nullptr);
        for (std::size_t i = 0; i < members.size(); ++i) placeOf(*members[i]) = int(i);
    }

private:
    std::vector<T*> members;
    bool hasHoles = false;
};
