#pragma once

#include "engine/interface/Label.h"
#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"
#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "tests/game/TestTown.h"

struct WorkTown : TestTown {
    WorkTown() { Frames(120); }
    std::vector<EntityProducer*> All(const char* name) {
        return Player::Current()->Entities->GetEntities<EntityProducer>(
            EntityDatabase::instance()->Item(name));
    }
    Vector2 At(const EntityBase* entity) { return OnScreen(entity->ViewObjectWorldPosition()); }
    // It is seen there, in shares of the screen from the left and from the bottom.
    void Look(const EntityBase* entity, Vector2 share) {
        Vector3 place = entity->ViewObjectWorldPosition();
        GameCamera::instance()->ShowInstant(place);
        Frames(1);
        GameCamera::instance()->ShowInstant(place * 2 - GameCamera::PointViewport2World(share));
        Frames(30);
    }
    // Both windows share what is under way.
    UIProgressInterface* Progress() { return GUIManager::GetOpened<UIProgressInterface>(); }
    std::string Shown(const char* path) {
        return Scenes::Find(std::string("Interface/Progress/") + path)->GetComponent<Label>()->text;
    }
    static float DistanceToLine(Vector2 point, Vector2 from, Vector2 to) {
        Vector2 way = to - from, off = point - from;
        return std::abs(way.x * off.y - way.y * off.x) / way.Length();
    }
    // Lifts the first cell and passes it over the producers.
    void Stroke(const std::vector<EntityProducer*>& producers, const char* picture) {
        SceneObject* cell = UIFeedBase::GetItemObject(nullptr, true);
        REQUIRE(cell);
        Vector2 at = MiddleOf(cell);
        Press(at);
        Frames(3);
        for (EntityProducer* producer : producers) {
            for (int i = 1; i <= 6; ++i) {
                Move(at + (At(producer) - at) * (float(i) / 6));
                Frames(1);
            }
            at = At(producer);
        }
        Frames(2);
        Picture(picture);
        Release(at);
        Frames(30);
    }
};
