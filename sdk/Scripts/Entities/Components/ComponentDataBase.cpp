#include "sdk/Scripts/Entities/Components/ComponentDataBase.h"

#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/Components/ComponentSettingsBase.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/EntityView.h"

std::string ComponentDataCore::DisplayName() const {
    return entity ? entity->ToString() : iComponentData::DisplayName();
}

void ComponentDataCore::Init(EntityBase* ofEntity, iComponent* component) {
    entity = ofEntity;
    owner = component;
    settings = entity->EntityDataActual()->GetSettings(component);
    component->Subscribe(this);
    OnInit();
}

void ComponentDataCore::Destroy() {
    OnDestroy();
    owner->Unsubscribe(this);
    DestroyNow(this);
}

void ComponentDataCore::OnViewEnable(EntityView* view) {
    View = view;
    for (const ClassInfo* wanted : GetRequirements()) {
        bool isThere = false;
        for (Component* component : view->GetObject()->GetComponentsInChildren<Component>(true)) {
            isThere |= component->GetClass().IsA(*wanted);
        }
        if (!isThere) view->GetObject()->AddComponent(*wanted);
    }
}

void ComponentDataCore::OnViewDisable() {
    View = nullptr;
}
