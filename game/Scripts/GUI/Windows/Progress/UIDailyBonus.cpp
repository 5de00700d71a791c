#include "game/Scripts/GUI/Windows/Progress/UIDailyBonus.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Progress/DayItemPrefab.h"
#include "sdk/Scripts/Entities/Behaviours/Daily/EntityDaily.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/User/Player.h"

void UIDailyBonus::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("daysList", daysList)("takeButton", takeButton)("closeButton", closeButton);
    fields("messageTake", messageTake)("messageComplete", messageComplete)("descriptionText",
                                                                           descriptionText);
}

void UIDailyBonus::OnWake() {
    WindowBase::OnWake();
    instance.TakeLatest(this);
    for (const Ref<Button>& button : {takeButton, closeButton}) {
        button->onClick.Add(this, [this] { Close(); });
    }
}

bool UIDailyBonus::Open(EntityBase* entity) {
    auto* chest = dynamic_cast<EntityDaily*>(entity);
    if (!chest) return false;
    if (chest->GetPlayer()->level() < chest->LevelRequired) {
        SoaringText::SayLevel(chest->LevelRequired);
        return false;
    }
    if (!chest->IsQuestReached()) return false;
    entityDaily = chest;
    if (Open()) return true;
    entityDaily = nullptr;
    return false;
}

// It may have been queued before a visit began. What the own chest gives then, it would give again at home.
bool UIDailyBonus::TryOpen() {
    return Player::Active() == Player::Current();
}

void UIDailyBonus::OnOpen() {
    WindowBase::OnOpen();
    if (!entityDaily) entityDaily = Player::Current()->Entities->GetEntity<EntityDaily>();
    if (!entityDaily) return Close();
    LoadData();
    bool isCollected = entityDaily->IsCollected();
    descriptionText->text = isCollected ? messageComplete : messageTake;
    takeButton->GetObject()->GetParent()->SetActive(!isCollected);
    closeButton->GetObject()->SetActive(isCollected);
}

void UIDailyBonus::LoadData() {
    ItemList bonuses = entityDaily->BonusList();
    daysList->RefreshList(int(bonuses.size()));
    for (int day = 0; day < int(bonuses.size()); ++day) {
        daysList->Cell<DayItemPrefab>(day)->Init(bonuses[std::size_t(day)], day, entityDaily->BonusPosition,
                                                 day + 1 == int(bonuses.size()));
    }
}

void UIDailyBonus::OnClose() {
    CollectAll();
    entityDaily = nullptr;
    WindowBase::OnClose();
}

void UIDailyBonus::CollectAll() {
    if (!entityDaily) return;
    Ref<GameCamera> camera = GameCamera::instance();
    if (!entityDaily->IsCollected() && camera && entityDaily->ViewObject) {
        camera->Zoom(GameCamera::ZoomLevel::Close);
        camera->Follow(entityDaily->ViewGameObject());
    }
    entityDaily->DoCollect();
}
