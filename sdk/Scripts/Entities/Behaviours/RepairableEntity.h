#pragma once

#include "engine/base/Static.h"
#include "sdk/Scripts/Entities/Behaviours/Repairable.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"

// Any kind of building, repairable.
template <class Base, class Cycle = Repairable>
class RepairableEntity : public Base, public Cycle {
public:
    // Any building of this kind.
    inline static Static<Event<EntityBase*>> OnEntityRepaired;

    RepairableEntity() : Cycle(static_cast<EntityBase&>(*this)) {}

    void Init() override {
        Base::Init();
        Cycle::InitRepair();
    }
    SceneObject* ViewObjectInstantiate(const ::EntityData* row) override {
        return Base::ViewObjectInstantiate(Cycle::ShownRow(row));
    }
    void OnViewEnable() override {
        Cycle::ShowRepair();
        Base::OnViewEnable();
    }
    JsonObject Serialize() override {
        if (Cycle::IsUntouched()) return nullptr;
        JsonObject record = Base::Serialize();
        if (Cycle::IsRepaired()) record.Set("r", true);
        return record;
    }
    void Deserialize(const JsonObject& record) override {
        Base::Deserialize(record);
        Cycle::ReadIsRepaired(JSONHelper::Get(record, "r", false));
    }

protected:
    void AnnounceRepaired() override { Extensions::Tell(OnEntityRepaired, this); }
};
