#pragma once

#include <cstdlib>
#include <string>
#include <utility>

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/RectangleNode.h"
#include "engine/interface/WidgetGroup.h"
#include "engine/scene/SceneLoading.h"
#include "engine/view/Camera.h"
#include "engine/view/Painter.h"
#include "engine/view/Screen.h"
#include "engine/view/View.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UITutorialInterface.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tutorial/Tutorial.h"
#include "sdk/Scripts/Tutorial/Tutorials.h"
#include "sdk/Scripts/Units/CitizenSpawner.h"
#include "sdk/Scripts/Zones/AreaManager.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

inline SharedItem Stack(const char* name, int count) {
    return Item::Make(ItemDatabase::instance()->Item(name), count);
}

// The real town with its real content, played by scripted fingers. With TOWN_PICTURES set to a folder, the
// moments worth a look are written there.
class TestTown : public TestProfile, public TestGame {
public:
    // Whose player isn't new has been greeted, and has done all quests.
    explicit TestTown(Vector2 size = {1280, 720}, bool isNew = false) : TestGame("content"), size(size) {
        // What is wrong with the content is told by ContentTest alone.
        for (const std::string& fault : Text::Split(std::exchange(errors, {}), '\n')) {
            if (!fault.empty()) AllowError(fault);
        }
        AllowError("content/scenes/");
        Time::SetUnix(1'750'000'000);
        // The same chances in every run, unless TOWN_SEED asks for others.
        const char* seed = std::getenv("TOWN_SEED");
        Random::Seed(seed ? std::uint32_t(std::atoi(seed)) : 5);
        View::SetSize(size);
        Pointer::SetInput(&input);
        Open();
        if (!isNew) SkipLessons();
    }
    ~TestTown() {
        Pointer::SetInput(nullptr);
        View::SetSize({1280, 720});
    }

    // The player quits and comes back after so many seconds, perhaps to other content.
    void Restart(int seconds, const std::string& content = "", int frames = untilShown) {
        Frame::SendQuit();
        Preferences::Flush();
        Scenes::Clear();
        if (!content.empty()) {
            Content::Clear();
            Content::Open(content);
        }
        InitGameStatics();
        Reopen();
        Time::SetUnix(Time::UnixExact() + seconds);
        Open(frames);
    }

    void Frames(int count, float seconds = 1 / 60.0f) {
        while (count-- > 0) {
            input.BeginFrame(0);
            Frame::Step(seconds);
        }
    }
    // On the widget with this path below the interface; false when something else lies there.
    bool Tap(const std::string& path) {
        SceneObject* widget = Scenes::Find("Interface/" + path);
        if (!widget) widget = Scenes::Find("Interface/" + path + "(Clone)");
        if (!widget || !widget->IsActiveInScene()) return false;
        // As soon as somebody can have seen it.
        while (!WidgetGroup::IsClickable(widget)) Frames(1);
        Vector2 middle = MiddleOf(widget);
        SceneObject* hit = Pointer::WidgetAt({middle.x, size.y - middle.y});
        bool isOnTop = hit && (hit == widget || hit->IsChildOf(widget));
        TapAt(middle);
        return isOnTop && Rect(0, 0, size.x, size.y).Contains(middle);
    }
    // Of a widget, in pixels from the top left.
    Vector2 MiddleOf(SceneObject* widget) {
        Vector3 corners[4];
        RectangleNode::Of(widget)->WorldCorners(corners);
        return {(corners[0].x + corners[2].x) / 2, size.y - (corners[0].y + corners[2].y) / 2};
    }
    // In pixels from the top left.
    void TapAt(Vector2 position) {
        Press(position);
        Frames(2);
        Release(position);
        Frames(20);
    }
    void Press(Vector2 position, int finger = 0) {
        input.Push({.kind = InputKind::PointerDown, .finger = finger, .position = position});
    }
    void Move(Vector2 position, int finger = 0) {
        input.Push({.kind = InputKind::PointerMove, .finger = finger, .position = position});
    }
    void Release(Vector2 position, int finger = 0) {
        Move(position, finger);
        input.Push({.kind = InputKind::PointerUp, .finger = finger, .position = position});
    }
    // "Escape" is also a phone's back key.
    void PressKey(const std::string& name) {
        for (InputKind kind : {InputKind::KeyDown, InputKind::KeyUp})
            input.Push({.kind = kind, .text = name});
        Frames(20);
    }
    // Into the field that was tapped.
    void Type(const std::string& letters) {
        input.Push({.kind = InputKind::Text, .text = letters});
        Frames(2);
    }
    // Where a point of the town is drawn, from the top left.
    Vector2 OnScreen(const Vector3& point) {
        Vector3 place = Camera::Main()->WorldToScreen(point);
        return {place.x, size.y - place.y};
    }
    void Picture(const std::string& name) {
        const char* folder = std::getenv("TOWN_PICTURES");
        if (!folder) return;
        {
            Screen screen("test", int(size.x), int(size.y), false);
            Painter painter(screen);
            View::SetPainter(&painter);
            Frames(1);
            View::SetPainter(nullptr);
            screen.SavePicture(std::string(folder) + "/" + name + ".png");
        }
        // The game mustn't hear that its window is gone: that would lift the fingers.
        Input().BeginFrame(0);
    }
    void SkipLessons(bool withQuests = true) {
        std::vector<Ref<Tutorial>> running = Tutorials::Active;
        for (const Ref<Tutorial>& lesson : running) lesson->Stop();
        if (withQuests) SkipQuests();
        UITutorialInterface::Hide(false);
        // Tests tap what is seen around the bakery.
        Ref<GameCamera> camera = GameCamera::instance();
        Ref<EntityBase> bakery = Player::Current()->Entities->GetEntity("bakery");
        camera->ShowInstant(bakery->ViewObjectWorldPosition() +
                            camera->GetCenterOffset(bakery->GetViewComponent<MapObject>()));
        camera->Zoom(GameCamera::ZoomLevel::Normal, true);
        Frames(20);
    }
    void SkipQuests() {
        ZQQuestManager& quests = *Player::Current()->Quests;
        quests.SetQuestsEnabled(false);
        for (QuestList* list : quests.AllQuests()) {
            for (const QuestData* quest : list->Quests()) list->ForceCompleteQuest(quest);
        }
        quests.SetQuestsEnabled(true);
        // Whoever waited for them is no longer there.
        Ref<EntityBase> castle = Player::Current()->Entities->GetEntity("castle");
        castle->ViewObjectDestroy();
        castle->ViewObjectCreate();
    }
    PlayerItems& Items() { return *Player::Current()->Items; }
    // Without them nobody walks in front of what a finger taps.
    void SetCitizens(bool value) {
        hasCitizens = value;
        CitizenSpawner::Instance->SetMobsEnabled(value);
    }
    // The player has come far enough for all that stands in the town.
    void OpenLand(int level = 10) {
        for (const Ref<Area>& land : AreaManager::instance()->AllAreas()) {
            if (land->Mode != Area::AreaMode::Blocker) land->Set(true, true);
        }
        Player::Current()->SetLevel(level);
        Frames(150);
    }
    // What somebody asks for, also when there is no room for it.
    void Give(const ItemList& items) {
        Items().AddItems(items, nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck, DisplayType::Hidden);
    }

protected:
    Input input;

private:
    // The profile is loaded, and every view stands.
    static constexpr int untilShown = 40;

    void Open(int frames = untilShown) {
        Scenes::Load("town");
        Frames(frames);
        CitizenSpawner::Instance->SetMobsEnabled(hasCitizens);
    }

    Vector2 size;
    bool hasCitizens = false;
};
