#include "sdk/Scripts/Entities/Behaviours/Daily/EntityDaily.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr std::int64_t day = 24 * 60 * 60;
// Saves count tenths of microseconds; the two highest bits say of which kind a date is.
constexpr std::int64_t ticksPerSecond = 10'000'000;
constexpr std::int64_t ticksMask = 0x3FFFFFFFFFFFFFFF;

std::int64_t Today() {
    return Clocks::time - Clocks::time % day;
}

}  // namespace

void EntityDaily::Fields(FieldVisitor& fields) {
    EntityBase::Fields(fields);
    fields("LevelRequired", LevelRequired)("QuestRequired", QuestRequired)("Logic", Logic);
    fields("bonusListIntro", bonusListIntro)("bonusListDefault", bonusListDefault);
}

void EntityDaily::Init() {
    EntityBase::Init();
    auto map = GetData<ComponentMapObjectData>();
    map->IsClickableSet(this, true, 10);
    map->SetIsDraggable(false);
    if (bonusListIntro.empty()) useIntroList = false;
}

// By now the player's quests have been read too.
void EntityDaily::Start() {
    const QuestData* quest = QuestDatabase::instance()->Item(QuestRequired);
    if (JSONData && quest && !GetPlayer()->Quests->IsComplete(quest)) SetIsForcedHidden(true);
}

// ---- Rewards ----

const std::vector<ItemDynamic>& EntityDaily::CurrentList() const {
    return useIntroList ? bonusListIntro : bonusListDefault;
}

ItemList EntityDaily::BonusList() const {
    const Expression::Arg arguments[] = {{"L", GetPlayer()->level()},
                                         {"F", int(SocialManager::friends.size())}};
    return ItemDynamic::AsItems(CurrentList(), arguments);
}

SharedItem EntityDaily::Bonus() const {
    ItemList list = BonusList();
    return list.empty() ? nullptr : list[std::size_t(BonusPosition)];
}

void EntityDaily::SetIsCollected(bool value) {
    if (isCollected == value) return;
    isCollected = value;
    if (!isCollected) return OnReady();
    // Its view holds the display of the reward back between the two.
    Extensions::Tell(OnBeforeCollected);
    if (SharedItem bonus = Bonus()) {
        GetPlayer()->Items->AddItem(bonus, ViewGameObject(), StatisticTag::DAILY_BONUS,
                                    ProcessMethod::NoCheck, DisplayType::Drop);
    }
    if (!firstCollectDate) firstCollectDate = Today();
    Extensions::Tell(OnCollected);
}

// ---- Another day ----

void EntityDaily::Restart() {
    useIntroList = false;
    BonusPosition = 0;
    firstCollectDate.reset();
    SetIsCollected(false);
}

void EntityDaily::SkipToNextDay(bool isDaily) {
    // Else the list would stay until a clock that was set back has caught up.
    if (firstCollectDate) firstCollectDate = std::min(*firstCollectDate, Today());
    int length = int(CurrentList().size());
    bool isOver = Logic == LogicType::ResetIfNotDaily
                      ? !isDaily
                      : BonusPosition >= length ||
                            (firstCollectDate && Clocks::time > *firstCollectDate + length * day);
    if (isOver) return Restart();
    if (!isCollected) return;
    int next = BonusPosition + 1;
    // Of the first list the last reward is never offered to those who come daily.
    int end = Logic == LogicType::ResetIfNotDaily && useIntroList ? length - 1 : length;
    if (next < end) {
        BonusPosition = next;
    } else if (Logic == LogicType::ResetAfterNDays || useIntroList) {
        return Restart();
    }
    SetIsCollected(false);
}

// ---- Whether it is there ----

bool EntityDaily::IsEnabled() const {
    return !isForcedHidden && GetPlayer()->level() >= LevelRequired && IsQuestReached();
}

bool EntityDaily::IsQuestReached() const {
    const QuestData* quest = QuestDatabase::instance()->Item(QuestRequired);
    return !quest || GetPlayer()->Quests->IsPlayingOrComplete(quest);
}

void EntityDaily::SetIsForcedHidden(bool value) {
    if (isForcedHidden == value) return;
    isForcedHidden = value;
    if (isForcedHidden) {
        ViewObjectDestroy();
    } else {
        ViewObjectCreate();
    }
}

void EntityDaily::TryCreate(const ::Player* player) {
    if (player == GetPlayer() && IsStarted) ViewObjectCreate();
}

void EntityDaily::TryCreate(const QuestActionsOrder* quest) {
    if (quest->OwnerQuest && quest->OwnerQuest->id == QuestRequired) TryCreate(GetPlayer());
}

SceneObject* EntityDaily::ViewObjectInstantiate(const ::EntityData* row) {
    return IsEnabled() ? EntityBase::ViewObjectInstantiate(row) : nullptr;
}

void EntityDaily::OnViewEnable() {
    EntityBase::OnViewEnable();
    if (!isCollected) OnReady();
}

// ---- Saves ----

void EntityDaily::BeforeSerialize() {
    if (Player::Current()->IsDateChangedNow()) SkipToNextDay(true);
}

JsonObject EntityDaily::Serialize() {
    JsonObject record = EntityBase::Serialize();
    record.Set("cl", isCollected);
    record.Set("b", BonusPosition);
    if (firstCollectDate) record.Set("dt", *firstCollectDate * ticksPerSecond);
    if (useIntroList) record.Set("in", true);
    if (isForcedHidden) record.Set("h", true);
    return record;
}

void EntityDaily::Deserialize(const JsonObject& record) {
    EntityBase::Deserialize(record);
    isCollected = JSONHelper::Get(record, "cl", false);
    firstCollectDate.reset();
    if (record.ContainsKey("dt")) {
        firstCollectDate = (JSONHelper::Get<std::int64_t>(record, "dt", 0) & ticksMask) / ticksPerSecond;
    }
    useIntroList = record.ContainsKey("in") && !bonusListIntro.empty();
    isForcedHidden = JSONHelper::Get(record, "h", false);
    // The list may have been longer.
    int length = int(CurrentList().size());
    BonusPosition = std::clamp(JSONHelper::Get(record, "b", 0), 0, length);
    if (Player::Current()->IsDateChanged) SkipToNextDay(Player::Current()->IsDaily);
    BonusPosition = std::clamp(BonusPosition, 0, std::max(0, length - 1));
}
