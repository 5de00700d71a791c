#include "sdk/Scripts/Quests/AchievementManager.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Achievements/UIAchievementInterface.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Bubbles/IconBubble.h"
#include "sdk/Scripts/Entities/Behaviours/Daily/EntityDaily.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityCollectable.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Quests/TaskManagerBasic.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

namespace {

constexpr const char* bubbleName = "achievement";

}  // namespace

void AchievementManager::Fields(FieldVisitor& fields) {
    PlayerStored::Fields(fields);
    fields("iconPrefab", iconPrefab)("achievementsIcons", achievementsIcons);
    fields("achievementBuildingId", achievementBuildingId)("appearLevel", appearLevel);
    fields("questRequired", questRequired)("questCompleteMessage", questCompleteMessage);
    fields("notificationClip", notificationClip)("Achivements", Achivements);
}

void AchievementManager::OnWake() {
    PlayerStored::OnWake();
    for (Achievement& achievement : Achivements) {
        achievement.OnGotReward.Add(this, [this](Achievement* one) { OnGotReward(one); });
    }
}

void AchievementManager::Start() {
    // A friend's manager counts nothing.
    if (!instance.TakeIfNone(this)) return;
    SetupAchievements();
    Extensions::CallTimeout(this, [this] {
        Notification();
        ::Player::OnLevelUp.Add(this, [this](::Player*) { Notification(); });
        ZQQuestManager::OnQuestBegin.Add(this, [this](QuestActionsOrder* order) {
            if (order->OwnerQuest == questRequired) Notification();
        });
    });
}

// ---- When they count ----

bool AchievementManager::QuestComplete() const {
    return !questRequired || Player->Quests->IsPlayingOrComplete(questRequired);
}

bool AchievementManager::IsUnlocked() const {
    return Player->level() >= appearLevel && QuestComplete();
}

void AchievementManager::ShowUnlockMessage() const {
    if (IsUnlocked()) return;
    if (Player->level() < appearLevel) return SoaringText::SayLevel(appearLevel);
    SoaringText::Say(Language::Get(questCompleteMessage.tag, {questRequired->Title}));
}

void AchievementManager::SetupAchievements() {
    for (Achievement& achievement : Achivements) Setup(achievement);
    achievementsLoaded = true;
}

void AchievementManager::Setup(Achievement& one) {
    Achievement* counted = &one;
    switch (one.actionType) {
        case AchievementType::Collect:
            Player->Items->ItemsUpdatedEvent.Add(this, [this, counted](int id, int change, StatisticTag) {
                auto isIt = [id](const ItemData* item) { return item && item->id == id; };
                if (change > 0 && std::ranges::any_of(counted->itemIds, isIt)) Count(*counted, change);
            });
            break;
        case AchievementType::Fulfill:
            TaskManagerBasic::OnGlobalQuestComplete.Add(
                this, [this, counted](TaskManagerBasic*, const SharedQuest& order) {
                    if (order->type == counted->questTypeNeeded) Count(*counted, 1);
                });
            break;
        case AchievementType::Destroy:
            EntityCollectable::OnCollected.Add(this, [this, counted](EntityCollectable* entity) {
                if (counted->Counts(entity->EntityData())) Count(*counted, 1);
            });
            break;
        case AchievementType::Build:
            EntityBuilder::OnGlobalBuilt.Add(this, [this, counted](EntityBase* entity, bool isBuilt) {
                bool isNew = isBuilt && !EntityBuilder::IsOutOfStorage();
                if (isNew && counted->Counts(entity->EntityData())) Count(*counted, 1);
            });
            break;
        case AchievementType::CollectFrom:
            ComponentJobQueueData::OnGlobalDropClaimed.Add(
                this, [this, counted](ComponentJobQueueData* queue, const SharedDrop& drop) {
                    bool isIt = drop->AsItem && drop->AsItem == Extensions::First(counted->itemIds);
                    if (isIt && counted->Counts(queue->Entity()->EntityData())) Count(*counted, drop->Count);
                });
            break;
        case AchievementType::BuyEntity:
            EntityBuilder::OnGlobalConfirm.Add(this, [this, counted](EntityBuilder* site, bool isAccepted) {
                if (!isAccepted || site->IsStored() || !site->Pack() || counted->itemIds.empty()) return;
                bool isIt = site->Pack()->itemType() == counted->itemIds.front();
                if (isIt && counted->Counts(site->PlacedData())) Count(*counted, site->Pack()->price);
            });
            break;
        case AchievementType::BuyArea:
            // The event also comes for all open land after each load.
            Area::OnGlobalUnlocked.Add(this, [this, counted](Area*, bool) {
                int bought =
                    int(std::ranges::count_if(AreaManager::instance()->AllAreas(), [](const Ref<Area>& area) {
                        return area->Unlocked() && !area->UnlockedByDefault;
                    }));
                if (bought > counted->progress) Count(*counted, bought - counted->progress);
            });
            break;
        case AchievementType::DayCount:
            ::Player::OnAfterLoaded.Add(this, [this, counted](::Player* player, bool) {
                auto chest = player->Entities->GetEntity<EntityDaily>();
                if (chest && counted->progress < chest->BonusPosition) Count(*counted, 1);
            });
            break;
        case AchievementType::Friend:
            SocialManager::OnFriendsLoaded.Add(this, [this, counted](const auto& friends) {
                if (int(friends.size()) > counted->progress)
                    Count(*counted, int(friends.size()) - counted->progress);
            });
            break;
        case AchievementType::None:
            break;
    }
}

void AchievementManager::Count(Achievement& achievement, int amount) {
    // A friend has land and a chest, too.
    if (Player->Quests->IsAtHome() && achievement.SubmitProgress(amount)) Notification();
}

// ---- The building ----

const Sprite* AchievementManager::BuildingIcon() const {
    return achievementBuildingId ? achievementBuildingId->icon : nullptr;
}

EntityView* AchievementManager::AchievementBuilding() const {
    if (!achievementBuildingId) return nullptr;
    Ref<EntityBase> building = Player->Entities->GetEntity(achievementBuildingId);
    if (!building) return nullptr;
    return building->ViewObject ? building->ViewObject.Get() : building->ViewObjectCreate();
}

int AchievementManager::GetDoneAchievementLevel() const {
    int highest = -1;
    for (const Achievement& one : Achivements) {
        if (one.done()) highest = std::max(highest, one.level);
    }
    return highest;
}

void AchievementManager::Notification() {
    if (::Player::Active() != ::Player::Current() || !IsUnlocked()) return;
    EntityView* building = AchievementBuilding();
    if (!building) return;
    int level = GetDoneAchievementLevel();
    if (level < 0) return HideWaiting(building->GetObject());
    ShowWaiting(building->GetObject(), level);
    OnAchievementReady();
}

void AchievementManager::ShowWaiting(SceneObject* building, int level) {
    SceneObject* node = Bubbles::GetBubbleNode(building);
    Bubbles::Hide(Bubbles::Get(node, bubbleName));
    if (std::size_t(level) < achievementsIcons.size()) {
        const Sprite* icon = achievementsIcons[std::size_t(level)];
        auto open = [] { GUIManager::OpenWindow<UIAchievementInterface>(); };
        Ref<IconBubble> bubble =
            iconPrefab ? Bubbles::MakeBubble<IconBubble>(iconPrefab) : Bubbles::BIcon(icon);
        if (bubble) bubble->Set(icon, open);
        Bubbles::ShowCustom(node, bubbleName, 1, {bubble});
    }
    if (!_shine) {
        _shine = Bubbles::AttachShine(node, {0, -0.3f, 0});
        if (_shine) _shine->SetLocalScale({5, 4, 1});
    }
    if (!notificationClip) return;
    auto* player = Extensions::GetComponentForced<ClipPlayer>(building);
    if (!player->HasClip(notificationClip->Title())) player->clips.push_back(notificationClip);
    player->CrossFade(notificationClip->Title(), 0.3f);
}

void AchievementManager::HideWaiting(SceneObject* building) {
    Bubbles::Hide(Bubbles::Get(Bubbles::GetBubbleNode(building), bubbleName));
    // Hidden, it would show again with the next bubble that goes.
    if (_shine) DestroyNow(_shine);
    if (auto player = building->GetComponent<ClipPlayer>()) player->Rest();
}

// ---- What is kept ----

JsonObject AchievementManager::Serialize() {
    JsonObject data;
    for (std::size_t i = 0; i < Achivements.size(); ++i) {
        const Achievement& one = Achivements[i];
        std::string key = std::to_string(i);
        data.Set(key + "_p", one.progress);
        data.Set(key + "_l", one.level);
        data.Set(key + "_r", one.RewardDone);
    }
    // The content may lack some that the save knows.
    for (auto [key, value] : lastRead) {
        if (!data.ContainsKey(key)) data.Set(key, value);
    }
    return data;
}

void AchievementManager::Deserialize(const JsonObject& data) {
    if (::Player::Active() != ::Player::Current()) return;
    lastRead = data;
    for (std::size_t i = 0; i < Achivements.size(); ++i) {
        Achievement& one = Achivements[i];
        std::string key = std::to_string(i);
        one.progress = JSONHelper::Get(data, key + "_p", 0);
        one.level =
            std::clamp(JSONHelper::Get(data, key + "_l", 0), 0, std::max(int(one.levels.size()) - 1, 0));
        one.RewardDone = JSONHelper::Get(data, key + "_r", false);
    }
    // The building's view comes later.
    if (achievementsLoaded) Extensions::CallTimeout(this, [this] { Notification(); });
}
