#include "sdk/Scripts/Quests/Steps/QuestLogicRepairEntity.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Scripts/Entities/Behaviours/Repairable.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void QuestLogicRepairEntity::Fields(FieldVisitor& fields) {
    QuestLogic::Fields(fields);
    fields("Target", Target)("waitForBoxOpen", waitForBoxOpen);
}

std::string QuestLogicRepairEntity::Autoname() const {
    return QuestLogic::Autoname() + ": " + (Target ? Target->name : "null");
}

EntityBase* QuestLogicRepairEntity::Building() const {
    return ::Player::Current()->Entities->GetEntity(Target);
}

QuestLogicRepairEntity::IUnlockable* QuestLogicRepairEntity::ExistingTarget() const {
    return dynamic_cast<IUnlockable*>(Building());
}

bool QuestLogicRepairEntity::IsDone() const {
    IUnlockable* target = ExistingTarget();
    if (!target || !target->IsRepaired()) return false;
    if (!waitForBoxOpen) return true;
    SceneObject* view = Building()->ViewGameObject();
    return view && !view->GetComponentInChildren<TentGenerator>();
}

void QuestLogicRepairEntity::OnStart() {
    IUnlockable* target = ExistingTarget();
    if (!target) {
        Log::Warning("Entity " + Target->name +
                     (Building() ? " does not implement interface EntityDatabase.IUnlockable"
                                 : " not found in scene!"));
        return Abandon();
    }
    if (IsDone()) return Complete();
    auto* repairable = dynamic_cast<Repairable*>(target);
    if (waitForBoxOpen && repairable) {
        repairable->OnBoxOpen.Add(this, &QuestLogicRepairEntity::OnDone);
    } else {
        target->OnRepaired.Add(this, &QuestLogicRepairEntity::CheckRepaired);
    }
}

void QuestLogicRepairEntity::OnEnd() {
    IUnlockable* target = ExistingTarget();
    if (target) target->OnRepaired.Remove(this, &QuestLogicRepairEntity::CheckRepaired);
    if (auto* repairable = dynamic_cast<Repairable*>(target))
        repairable->OnBoxOpen.Remove(this, &QuestLogicRepairEntity::OnDone);
}

void QuestLogicRepairEntity::OnDone() {
    OnProgressUpdate();
    Complete();
}

std::optional<QuestLogic::Line> QuestLogicRepairEntity::GetObjectivesInfo() {
    std::string text = Language::Get("QuestRepairEntity", {Extensions::CapitalLocalize(Target->name)});
    return Line(this, text, IsDone(), Target->icon);
}

void QuestLogicRepairEntity::Show() {
    ShowObject(Building(), false);
}

std::string QuestLogicRepairEntity::GetObjectivesCorrect() const {
    if (!Target) return "Target is not specified";
    // Unknown when no table has the row.
    const ClassInfo* behaviour = Target->GetBehaviour();
    if (!behaviour) return "";
    Object* sample = behaviour->create();
    bool isRepairable = dynamic_cast<IUnlockable*>(sample);
    DestroyNow(sample);
    return isRepairable ? "" : "Target does not implement interface EntityDatabase.IUnlockable";
}
