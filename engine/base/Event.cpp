/*
 * Keeps ordered pairs of owner slot and place, so that one owner's places can be walked backwards
 * without passing the others.
 */
#include "engine/base/Event.h"

SubscriberPlaces::SubscriberPlaces() = default;
SubscriberPlaces::~SubscriberPlaces() = default;

void SubscriberPlaces::Add(ObjectHandle owner, std::size_t place) {
    places.emplace(owner.slot, place);
}

void SubscriberPlaces::Remove(ObjectHandle owner, std::size_t place) {
    places.erase({owner.slot, place});
}

std::ptrdiff_t SubscriberPlaces::Before(ObjectHandle owner, std::size_t place) const {
    auto found = places.lower_bound({owner.slot, place});
    // The pair just below the bound is the nearest earlier place, if its slot matches.
    if (found == places.begin() || (--found)->first != owner.slot) return -1;
    return std::ptrdiff_t(found->second);
}
