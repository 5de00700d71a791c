#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionTargetsStore.h"

#include "engine/base/Fields.h"

void TutorialActionTargetsStore::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Slot", Slot)("Action", Action)("UseGlobalStorage", UseGlobalStorage);
}

std::string TutorialActionTargetsStore::Autoname() const {
    return TutorialAction::Autoname() + ": " + std::string(NameOf(Action)) + ", Slot " + std::to_string(Slot);
}

void TutorialActionTargetsStore::Begin() {
    WhenRootStops<&TutorialActionTargetsStore::OnOwnerStopped>();
    Slots& slots = UseGlobalStorage ? GlobalStore : Store[Root()];
    StoredData& stored = slots.at(std::size_t(Slot));
    EntityList& targets = Owner->Targets();
    ObjectList& uiTargets = Owner->UITargets();
    switch (Action) {
        case StoreAction::Clear:
            stored = {};
            break;
        case StoreAction::Load:
            targets = stored.Entities;
            uiTargets = stored.UI;
            TargetsChanged();
            break;
        case StoreAction::Replace:
            stored = {targets, uiTargets};
            break;
        case StoreAction::Add:
            stored.Entities.insert(stored.Entities.end(), targets.begin(), targets.end());
            stored.UI.insert(stored.UI.end(), uiTargets.begin(), uiTargets.end());
            break;
    }
    Complete();
}
