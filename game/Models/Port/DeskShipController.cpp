#include "game/Models/Port/DeskShipController.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/WorldText.h"
#include "game/Models/Port/BoatBoxes.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/Player.h"

void DeskShipController::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("TimeText", TimeText)("BoxPrefab", BoxPrefab)("BoxPositions", BoxPositions);
}

void DeskShipController::OnWake() {
    SceneObject* original = BoxPrefab->GetObject();
    original->SetActive(false);
    boatBoxes.resize(BoxPositions.size());
    for (std::size_t i = BoxPositions.size(); i-- > 0;) {
        bool isLast = i + 1 == BoxPositions.size();
        SceneObject* crate = isLast ? original : original->Copy();
        if (!isLast) crate->SetParent(original->GetParent(), Keep::Local);
        crate->SetLocalPosition(BoxPositions[i]);
        boatBoxes[i] = crate->GetComponent<BoatBoxes>();
    }
    for (const Ref<BoatBoxes>& crate : boatBoxes) crate->GetObject()->SetActive(true);
}

void DeskShipController::Init(EntityBase* entity, const EntityData*) {
    port = dynamic_cast<EntityPort*>(entity);
    if (!port) return;
    port->OnGenerate.Add(this, &DeskShipController::Refresh);
    port->OnShipReturn.Add(this, &DeskShipController::RefreshAndLoad);
    port->OnShipSend.Add(this, &DeskShipController::HideBoxes);
    port->OnRewardTaken.Add(this, &DeskShipController::Refresh);
    port->OnGotReward.Add(this, &DeskShipController::RefreshAndLoad);
    for (const Ref<BoatBoxes>& crate : boatBoxes) {
        crate->Owner = port;
        crate->OnComplete = [this](const SharedRequest& request) { OnComplete(request); };
    }
    Refresh();
}

void DeskShipController::Refresh() {
    InitBoxes();
    if (port->NextArriveTime() > 0) HideBoxes();
}

void DeskShipController::RefreshAndLoad() {
    Refresh();
    Load();
}

void DeskShipController::InitBoxes() {
    if (Player::Current()->level() < port->Level()) return HideBoxes();
    const EntityPort::Requests& requests = port->requests;
    for (std::size_t i = 0; i < boatBoxes.size(); ++i)
        boatBoxes[i]->Init(i < requests.size() ? requests[i] : nullptr);
}

void DeskShipController::HideBoxes() {
    if (port->NextArriveTime() <= 0) return;
    for (const Ref<BoatBoxes>& crate : boatBoxes) crate->Hide();
    if (TimeText && !timeRoutine.IsRunning()) timeRoutine = StartRoutine(this, SetTime());
}

Routine DeskShipController::SetTime() {
    while (port && port->SecondsTillArrival() > 0) {
        TimeText->text = Clocks::SecToTime(float(port->SecondsTillArrival()));
        co_await Seconds(1);
    }
    TimeText->text.clear();
}

void DeskShipController::Load() {
    if (Player::Current()->level() < port->Level()) return;
    loadBoxesRoutine.Stop();
    loadBoxesRoutine = StartRoutine(this, LoadBoxes());
}

Routine DeskShipController::LoadBoxes() {
    for (std::size_t i = 0; port && i < std::min(boatBoxes.size(), port->requests.size()); ++i) {
        boatBoxes[i]->Load();
        co_await Seconds(0.5);
    }
}

void DeskShipController::OnComplete(const SharedRequest& request) {
    Player::Current()->Tasks->QuestComplete(request->BaseQuest);
    if (port->TrySendShip()) ClickerObjectBase::PlayPuff(GetObject()->Position(), "Puff");
}

BoatBoxes* DeskShipController::GetBox(const SharedRequest& request) const {
    auto found = std::ranges::find_if(
        boatBoxes, [&](const Ref<BoatBoxes>& crate) { return crate->TargetRequest == request; });
    return found == boatBoxes.end() ? nullptr : found->Get();
}
