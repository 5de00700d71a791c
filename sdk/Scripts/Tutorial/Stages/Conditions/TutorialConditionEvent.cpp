#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionEvent.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Tutorial/NamedEvents.h"
#include "sdk/Scripts/User/Player.h"

void TutorialConditionEvent::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("TargetType", TargetType)("EventName", EventName)("Type", Type)("Cost", Cost);
}

void TutorialConditionEvent::Begin() {
    invokeCount = 0;
    const ClassInfo* type = TargetType;
    const NamedEvents::Binder* bind =
        type ? NamedEvents::Find(*type, EventName, Type == EventType::Static) : nullptr;
    if (!bind) {
        Log::Error("Event not found!");
        return Complete();
    }
    for (const Ref<Object>& target : FindTargets(*type)) {
        subscriptions.push_back((*bind)(target, [this] { Invoked(); }));
    }
    if (subscriptions.empty()) {
        Log::Info("No targets found/selected. Was unable to subscribe to non-static event!");
        return Complete();
    }
    bool isOfEntities =
        Type != EventType::Static && !type->IsA(ClassInfo::Of<PlayerStored>()) && LivingUITargets().empty();
    if (isOfEntities) CompleteWithout(LivingTargets());
}

std::vector<Ref<Object>> TutorialConditionEvent::FindTargets(const ClassInfo& type) {
    if (Type == EventType::Static) return {nullptr};
    std::vector<Ref<Object>> found;
    auto add = [&](Object* object, bool isExact) {
        if (object && (isExact ? &object->GetClass() == &type : object->GetClass().IsA(type)))
            found.emplace_back(object);
    };
    if (type.IsA(ClassInfo::Of<PlayerStored>())) {
        add(Player::Current()->GetComponent(type), true);
        return found;
    }
    for (const Ref<EntityBase>& entity : LivingTargets()) {
        add(entity, true);
        for (const Ref<iComponentData>& data : entity->GetData()) add(data, false);
    }
    for (const Ref<SceneObject>& object : LivingUITargets()) {
        for (const Ref<Component>& component : object->Components()) add(component, false);
    }
    return found;
}

void TutorialConditionEvent::Invoked() {
    Log::Info("Invoked!");
    ++invokeCount;
    if (Type != EventType::AllTargets || invokeCount >= int(subscriptions.size())) Complete();
}

void TutorialConditionEvent::End() {
    subscriptions.clear();
}
