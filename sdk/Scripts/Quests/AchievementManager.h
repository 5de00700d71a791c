#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/Localization/StringLocale.h"
#include "sdk/Scripts/Quests/Achievement.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/User/PlayerStored.h"

class AnimationClip;
class EntityView;
class QuestData;

// The achievements and how far each has come. Their building stirs while a reward waits.
class AchievementManager : public PlayerStored {
public:
    Event<Achievement*> OnGotReward;
    // A reward can be taken.
    Event<> OnAchievementReady;

    // Of the bubble over the building; none is a plain one.
    Ref<SceneObject> iconPrefab;
    // Of the bubble, by the level that was reached.
    std::vector<const Sprite*> achievementsIcons;
    const EntityData* achievementBuildingId = nullptr;
    int appearLevel = 7;
    const QuestData* questRequired = nullptr;
    StringLocale questCompleteMessage{"achievementQuestRequired"};
    const AnimationClip* notificationClip = nullptr;
    // Saves know them by their place in the list.
    std::vector<Achievement> Achivements;

    static Ref<AchievementManager> Instance() { return instance; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;

    bool IsUnlocked() const;
    // Says what is lacking.
    void ShowUnlockMessage() const;
    const EntityData* AchievementBuildingType() const { return achievementBuildingId; }
    // None when the content has no such building.
    const Sprite* BuildingIcon() const;
    // None when the town has none.
    EntityView* AchievementBuilding() const;
    // The highest level whose reward waits; -1 is none.
    int GetDoneAchievementLevel() const;
    void Notification();

    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;

private:
    bool QuestComplete() const;
    void SetupAchievements();
    void Setup(Achievement& achievement);
    void Count(Achievement& achievement, int amount);
    void ShowWaiting(SceneObject* building, int level);
    void HideWaiting(SceneObject* building);

    inline static ::Instance<AchievementManager> instance;
    Ref<SceneObject> _shine;
    bool achievementsLoaded = false;
    JsonObject lastRead{nullptr};
};
