#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialBranch.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefab.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialStageView.h"

template <class T>
void TutorialBranch<T>::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Stages", Stages)("privateTargetStorage", privateTargetStorage);
}

template <class T>
void TutorialBranch<T>::OnEnabled() {
    RefreshLinks();
    targets.clear();
    uiTargets.clear();
}

// ---- Stages that come and go while the game runs ----

template <class T>
T* TutorialBranch<T>::AddStage(const ClassInfo& type, int position) {
    T* stage = static_cast<T*>(GetObject()->AddComponent(type));
    stage->Owner = this;
    Stages.insert(position < 0 ? Stages.end() : Stages.begin() + position, stage);
    return stage;
}

template <class T>
T* TutorialBranch<T>::LastStage() const {
    return Extensions::Last(Stages);
}

template <class T>
void TutorialBranch<T>::RemoveStage(T* stage) {
    RemoveStage(Extensions::IndexOf(Stages, stage));
}

template <class T>
void TutorialBranch<T>::RemoveStage(int position) {
    if (!Extensions::IsInRange(Stages, position)) return;
    Ref<T> stage = Stages[std::size_t(position)];
    Stages.erase(Stages.begin() + position);
    DestroyNow(stage);
}

// ---- As a controller ----

template <class T>
void TutorialBranch<T>::ResetComplete() {
    TutorialAction::ResetComplete();
    for (const Ref<T>& stage : Stages) {
        if (stage) stage->ResetComplete();
    }
}

template <class T>
void TutorialBranch<T>::RefreshLinks() {
    for (std::size_t i = Stages.size(); i-- > 0;) {
        if (!Stages[i]) {
            Log::Warning("Empty link at pos " + std::to_string(i) + " for " + DisplayName());
            Stages.erase(Stages.begin() + std::ptrdiff_t(i));
            continue;
        }
        Stages[i]->Owner = this;
        if (auto* nested = dynamic_cast<ITutorialStageController*>(Stages[i].Get())) nested->RefreshLinks();
    }
}

template <class T>
std::vector<ITutorialStage*> TutorialBranch<T>::GetStages() const {
    return {Stages.begin(), Stages.end()};
}

template <class T>
SceneObject* TutorialBranch<T>::GetNode() const {
    return View ? View->Transform : nullptr;
}

template <class T>
int TutorialBranch<T>::GetCost() const {
    int cost = 0;
    for (const Ref<T>& stage : Stages) {
        if (stage) cost += stage->GetCost();
    }
    return cost;
}

template <class T>
void TutorialBranch<T>::ReleaseCamera() {
    GameCamera::Unblock(this);
    GameCamera::Disallow(this);
}

template class TutorialBranch<TutorialStage>;
template class TutorialBranch<TutorialPrefab>;
