#include "game/Scripts/GUI/Windows/Production/UIFactory.h"

#include "engine/base/Fields.h"
#include "engine/device/Audio.h"
#include "engine/interface/Button.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/View.h"
#include "game/Scripts/GUI/Windows/Production/DropPanel.h"
#include "game/Scripts/GUI/Windows/Production/TaskPanel.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBusiness.h"

void UIFactory::Fields(FieldVisitor& fields) {
    UIFarm::Fields(fields);
    fields("TaskPanel", TaskPanel)("DropPanel", DropPanel)("attentionText", attentionText)("closeButton",
                                                                                           closeButton);
}

void UIFactory::OnWake() {
    UIFarm::OnWake();
    closeButton->onClick.Add(this, [this] { Close(); });
    EntityProducer::OnBonusEnd.Add(this, [this](EntityProducer* producer) {
        if (producer == _factory) OnDropUpdate(producer->jobs);
    });
}

bool UIFactory::Open(EntityBase* entity) {
    auto* producer = dynamic_cast<EntityProducer*>(entity);
    if (producer && producer->IsReady()) {
        producer->TryCollect(nullptr);
        return false;
    }
    return UIFarm::Open(entity);
}

std::function<void()> UIFactory::WayBack() {
    return WayBackTo(_factory);
}

void UIFactory::SetTargets(EntityBase* entity) {
    _factory = dynamic_cast<EntityBusiness*>(entity);
    if (!_factory) return;
    targets = {entity};
    _factory->jobs->OnDropUpdate.Add(this, &UIFactory::OnDropUpdate);
    _factory->jobs->OnProduceEnqueue.Add(this, &UIFactory::OnProduceBegin);
    attentionText->SetActive(_factory->DropIsFull());
}

void UIFactory::AfterInit() {
    TaskPanel->Open();
    TaskPanel->Init(TargetJob());
    DropPanel->Init(TargetJob());
}

void UIFactory::SetUIInfo(FeedUIResult& result) {
    result.Receipes = TargetJob()->Settings()->RecipeList;
    ShowPanel();
}

void UIFactory::ReciepeDragStart(int id) {
    startPosition = Pointer::Position();
    Recipe recipe = FindRecipe(_factory, id);
    producing = recipe ? recipe->Product->Data() : nullptr;
}

void UIFactory::ReciepeDragEnd(int, bool) {
    bool isOut = (Pointer::Position() - startPosition).Length() >= View::Scaled(50);
    if (!isOut || !producing || !_factory || !_factory->IsIdle() || _factory->DropIsFull()) return;
    if (_factory->StartJob(producing)) Audio::Play("pop");
}

void UIFactory::OnDropUpdate(ComponentJobQueueData* queue) {
    if (_factory) attentionText->SetActive(_factory->DropIsFull());
    DropPanel->Init(queue);
}

void UIFactory::OnProduceBegin(ComponentJobQueueData* queue, SharedJob) {
    TaskPanel->Init(queue);
}

void UIFactory::OnProduceEnd(ComponentJobQueueData* queue, SharedJob) {
    TaskPanel->Init(queue);
}

void UIFactory::OnClose() {
    if (_factory) {
        _factory->jobs->OnDropUpdate.Remove(this, &UIFactory::OnDropUpdate);
        _factory->jobs->OnProduceEnqueue.Remove(this, &UIFactory::OnProduceBegin);
    }
    _factory = nullptr;
    UIFarm::OnClose();
}

void UIFactory::OnAnimatorFinish() {
    TaskPanel->Close();
    UIFarm::OnAnimatorFinish();
}
