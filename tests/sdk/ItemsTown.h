#pragma once

#include <doctest/doctest.h>

#include <string>

#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

// A building that counts only once it is repaired.
struct Ruin : EntityBase, EntityDatabase::IUnlockable {
    bool isRepaired = false;
    int GetUnlockLevel() const override { return 1; }
    bool IsRepaired() const override { return isRepaired; }
};

// A new player with two storages and 100 coins.
struct ItemsTown : TestProfile, TestGame {
    static constexpr int coins = 1, gems = 2, experience = 3, bread = 11, wood = 20, stone = 21;

    Player* player;
    PlayerItems* items;

    ItemsTown() {
        Time::SetUnix(1'700'000'000);
        SceneObject* object = Scenes::Active()->Add(Content::Template("player")->Copy());
        player = object->GetComponent<Player>();
        items = player->Items;
        Frames(10);
        REQUIRE(player->Loaded());
        // No window is there to offer a larger storage.
        AllowError("type UIDialog");
    }

    void Add(int item, int count) { CHECK(items->AddItem(item, count, nullptr, StatisticTag::NONE)); }
    // A type of entities. Each test has its own and may change them.
    static EntityData* Row(const char* name) {
        return const_cast<EntityData*>(EntityDatabase::instance()->Item(name));
    }
    EntityBase* Build(const EntityData* type, const Vector3& position = {}) {
        return EntityBase::Create(type, position, 0, player->Entities);
    }
    Ruin* BuildRuin(EntityData* type) {
        Classes::Add<Ruin, EntityBase>();
        type->IndividualBehaviour = ClassInfo::Of<Ruin>();
        return dynamic_cast<Ruin*>(Build(type));
    }
};
