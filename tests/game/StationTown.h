#pragma once

#include <doctest/doctest.h>

#include <utility>
#include <vector>

#include "sdk/Scripts/Entities/Behaviours/Stations/EntityStation.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "tests/game/TestTown.h"

// Of a player who can use the port and the caravan.
template <class Station>
struct StationTown : TestTown {
    Ref<Station> station;
    // What is looked at, from the station.
    Vector3 sight{1, 0, 2};

    StationTown() {
        OpenLand();
        Find();
    }
    void Find() { station = Player::Active()->Entities->GetEntity<Station>(); }
    void ComeBack(int seconds) {
        Restart(seconds);
        Find();
    }
    void Wait(int seconds) { Frames(seconds * 4, 0.25f); }
    void Look() {
        GUIManager::CloseAllWindows(true);
        GameCamera::instance()->ShowInstant(station->ViewObjectWorldPosition() + sight);
        Frames(60);
    }
    void TapOn(const SceneObject* target, float height) {
        TapAt(OnScreen(target->Position() + Vector3(0, height, 0)));
    }
    // What is asked for, and what it pays, in place of the present batch.
    void Ask(const std::vector<std::pair<SharedItem, SharedItem>>& wishesAndPay) {
        station->requests.clear();
        for (const auto& [wish, pay] : wishesAndPay) {
            auto order = std::make_shared<QuestInfo>();
            order->tasks = {std::make_shared<QuestTask>(wish)};
            order->rewards = {std::make_shared<QuestReward>(pay)};
            Player::Current()->Tasks->AddQuest(order);
            station->requests.push_back(std::make_shared<StationRequest>(order));
        }
        station->OnGenerate();
    }
    void FillCrates() {
        for (const SharedRequest& request : station->requests) request->IsComplete = true;
    }
    // Leaves room for so many logs.
    void FillStorage(int room) {
        int log = Stack("log", 1)->id();
        while (Items().CanAddItem(log, room + 1))
            Items().AddItem(Stack("stone", 1), nullptr, StatisticTag::NONE);
    }
};
