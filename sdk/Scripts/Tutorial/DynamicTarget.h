#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Tools/StringHashed.h"

// Gives a name to something that isn't there yet when a lesson is written, such as a button of a window.
class DynamicTarget : public Component {
public:
    using List = std::vector<Ref<DynamicTarget>>;

    // All that are enabled, in the order in which they were.
    inline static Static<List> Existing;
    inline static Static<Event<DynamicTarget*>> OnAnyEnabled;
    // It is still found by its name then.
    inline static Static<Event<DynamicTarget*>> OnAnyDisabled;
    Event<DynamicTarget*> OnThisEnabled;
    Event<DynamicTarget*> OnThisDisabled;

    StringHashed Name = "testTarget";

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    // None when the name was never seen, empty when all of it are disabled.
    static const List* Find(const std::string& name);

private:
    inline static Static<OrderedMap<std::string, List>> Links;
};
