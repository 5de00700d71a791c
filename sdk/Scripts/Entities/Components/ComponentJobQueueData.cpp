#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr std::size_t mostJobs = 256;

SharedItem ExperienceFor(const ItemData* product, int units) {
    if (!product || product->ExpOnUse <= 0) return nullptr;
    int experience = std::max(1, RoundEven(product->ExpOnUse * float(units)));
    return Item::Make(ItemDatabase::instance()->expId(), experience);
}

}  // namespace

// Jobs are paid for, and their products owed: a listener that fails mustn't hold them up.
using Extensions::Tell;

void ComponentJobQueueData::OnInit() {
    queueSlots = std::min(Settings()->queueSlotsBasic, Settings()->queueSlotsMax);
}

// ---- Jobs ----

SharedJob ComponentJobQueueData::MakeJob(int duration, int itemId, int count) {
    if (IsFull()) {
        Log::Info(Text::Format("Jobs queue for {0} is full!", {GetOwner()->name}));
        return nullptr;
    }
    std::int64_t start = jobs.empty() ? Clocks::time : jobs.back()->endingTime;
    SharedJob job = std::make_shared<EntityJob>(itemId, count, start + duration);
    jobs.push_back(job);
    Entity()->StateChange(EntityState::PRODUCE);
    return job;
}

void ComponentJobQueueData::Announce(const SharedJob& job) {
    Tell(OnProduceBegin, this, job);
    Tell(OnGlobalProduceBegin, this, job);
}

SharedJob ComponentJobQueueData::AddJob(int duration, int itemId, int count) {
    SharedJob job = MakeJob(duration, itemId, count);
    if (!job) return nullptr;
    Tell(OnProduceEnqueue, this, job);
    Tell(OnGlobalProduceEnqueue, this, job);
    if (job == GetCurrentJob()) Announce(job);
    return job;
}

SharedJob ComponentJobQueueData::AddJob(const ItemCraftData& recipe) {
    return AddJob(recipe.Time, recipe.Product->id(), recipe.Product->Count);
}

SharedJob ComponentJobQueueData::AddJob(const ItemData* item) {
    if (auto recipe = Settings()->GetRecipe(item)) return AddJob(*recipe);
    Log::Error("Failed to add task: receipe for item \"" + (item ? item->name : "null") +
               "\" not found for entity " + Entity()->name());
    return nullptr;
}

SharedJob ComponentJobQueueData::AddJob(int duration) {
    SharedJob job = MakeJob(duration);
    if (job && job == GetCurrentJob()) Announce(job);
    return job;
}

void ComponentJobQueueData::DoCurrentJob() {
    if (jobs.empty()) return;
    std::int64_t shift = Clocks::time - jobs.front()->endingTime;
    for (const SharedJob& job : jobs) job->endingTime += shift;
    UpdateSecond(0);
}

void ComponentJobQueueData::ClearJobs() {
    jobs.clear();
}

void ComponentJobQueueData::ExpireBonus() {
    if (Clocks::time < bonusTime || !Settings()->UseBonusTime) return;
    BonusActive = false;
    // What waits alone stays until it is claimed.
    while (drops.size() > 1) {
        auto bonus =
            std::find_if(drops.begin(), drops.end(), [](const SharedDrop& drop) { return drop->isBonus; });
        if (bonus == drops.end()) break;
        drops.erase(bonus);
    }
    if (OnBonusEnd) OnBonusEnd();
}

void ComponentJobQueueData::FinishCurrentJob() {
    SharedJob job = jobs.front();
    if (job->ID < 0) {
        Log::Info("Job done.");
    } else if (!job->AsItem) {
        unknown.Keep("dr", EntityDrop(*job).Serialize());
    } else {
        if (Settings()->queueSlotsMax == 0) drops.clear();
        drops.push_back(std::make_shared<EntityDrop>(*job));
    }
    jobs.erase(jobs.begin());
    const SharedItem& bonus = Settings()->Bonus;
    if (Settings()->UseBonusTime) {
        bonusTime = Clocks::time + Settings()->BonusTime;
        BonusActive = true;
        if (bonus && bonus->Data()) {
            auto drop = std::make_shared<EntityDrop>(bonus->id(), bonus->Count);
            drop->isBonus = true;
            drops.push_back(drop);
        }
    }
    Tell(OnProduceFinish, this, job);
    Tell(OnGlobalProduceFinish, this, job);
}

// Thousands of queues come here each second, and most of them have nothing to finish.
void ComponentJobQueueData::UpdateSecond(float) {
    if (BonusActive) ExpireBonus();
    if (GotJob() && jobs.front()->IsOverlong()) LimitJobs();
    if (GotJob() && jobs.front()->IsDone()) FinishJobs();
    if (!OnProduceUpdate.IsEmpty() && GotJob() && IsAlive()) OnProduceUpdate(this, jobs.front());
}

void ComponentJobQueueData::LimitJobs() {
    for (const SharedJob& job : jobs) {
        if (job->IsOverlong()) job->endingTime = Clocks::time + job->Length;
    }
}

// Whoever is told may end the entity, as a building site goes when the house is done.
void ComponentJobQueueData::FinishJobs() {
    while (IsAlive() && GotJob() && jobs.front()->IsDone()) {
        FinishCurrentJob();
        SharedJob next = GetCurrentJob();
        if (IsAlive()) NotifyDropUpdate();
        if (!next) break;
        if (IsAlive()) Announce(next);
    }
    if (IsAlive() && !GotJob()) Entity()->StateChange(EntityState::NONE);
}

void ComponentJobQueueData::OnViewEnable(EntityView*) {
    if (GotJob()) Announce(GetCurrentJob());
}

// ---- Drops ----

void ComponentJobQueueData::NotifyDropUpdate() {
    Tell(OnDropUpdate, this);
    Tell(OnGlobalDropUpdate, this);
}

void ComponentJobQueueData::NotifyDropClaimed(const SharedDrop& taken) {
    Tell(OnDropClaimed, this, taken);
    Tell(OnGlobalDropClaimed, this, taken);
}

void ComponentJobQueueData::NotifyDropsClaimed() {
    if (!drops.empty()) return;
    Tell(OnDropsClaimed, this);
    Tell(OnGlobalDropsClaimed, this);
}

ComponentJobQueueData::Receiver ComponentJobQueueData::GetReceiver(DisplayType display) const {
    return {*Entity()->GetPlayer()->Items, Entity()->ViewGameObject(), display};
}

SharedDrop ComponentJobQueueData::HandOut(const Receiver& to, const SharedDrop& drop, int units, int given) {
    // Taken out before anybody is told, or a handler that fails or claims again is paid twice.
    const std::vector<SharedDrop> waiting = drops;
    drop->Count -= units;
    if (drop->Count <= 0) std::erase(drops, drop);
    if (const ItemData* item = drop->AsItem) {
        if (!to.items.AddItem(item->id, given, to.source, StatisticTag::RECIPE, ProcessMethod::Reject,
                              to.display)) {
            drop->Count += units;
            drops = waiting;
            return nullptr;
        }
        to.items.AddItem(ExperienceFor(item, units), to.source, StatisticTag::RECIPE, ProcessMethod::NoCheck);
    }
    auto taken = std::make_shared<EntityDrop>(*drop);
    taken->Count = units;
    return taken;
}

bool ComponentJobQueueData::ClaimDropAll(bool onlyAll, const std::map<const ItemData*, float>* factors,
                                         DisplayType display) {
    if (drops.empty()) return false;
    const Receiver receiver = GetReceiver(display);
    if (onlyAll) {
        for (const SharedDrop& drop : drops) {
            PlayerItems::Storage* tight =
                drop->AsItem ? receiver.items.GetStorageTight(drop->ID, 1) : nullptr;
            if (!tight) continue;
            Player::Current()->Items->ExtendStorage(tight);
            return false;
        }
    }
    bool claimedAny = false;
    while (!drops.empty()) {
        SharedDrop drop = drops.front();
        int count = drop->Count;
        if (factors) {
            auto factor = factors->find(drop->AsItem);
            if (factor != factors->end()) count = RoundEven(float(drop->Count) * factor->second);
        }
        SharedDrop taken = HandOut(receiver, drop, drop->Count, count);
        if (!taken && !claimedAny) return false;
        if (!taken) break;
        claimedAny = true;
        NotifyDropClaimed(taken);
    }
    if (!IsAlive()) return true;
    NotifyDropUpdate();
    NotifyDropsClaimed();
    return true;
}

bool ComponentJobQueueData::IsClaimAllowed() {
    bool isAllowed = true;
    OnTryClaim(this, isAllowed);
    return isAllowed;
}

bool ComponentJobQueueData::ClaimDrop(SharedDrop drop, bool one, DisplayType display, bool byType) {
    if (!Extensions::Contains(drops, drop) || !IsClaimAllowed()) return false;
    const Receiver receiver = GetReceiver(display);
    const ItemData* kind = drop->AsItem;
    while (drop) {
        int count = one ? 1 : drop->Count;
        SharedDrop taken = HandOut(receiver, drop, count, count);
        if (!taken) return false;
        NotifyDropUpdate();
        NotifyDropClaimed(taken);
        NotifyDropsClaimed();
        if (!byType || one) break;
        auto next =
            std::ranges::find_if(drops, [kind](const SharedDrop& other) { return other->AsItem == kind; });
        drop = next == drops.end() ? nullptr : *next;
    }
    return true;
}

bool ComponentJobQueueData::ClaimDrop(bool one) {
    return !drops.empty() && ClaimDrop(drops.front(), one);
}

void ComponentJobQueueData::ClearDrop() {
    if (drops.empty()) return;
    drops.clear();
    NotifyDropUpdate();
}

ItemList ComponentJobQueueData::Owed() const {
    ItemList owed;
    for (const SharedDrop& drop : drops) {
        if (!drop->AsItem) continue;
        owed.push_back(drop->ToItem());
        owed.push_back(ExperienceFor(drop->AsItem, drop->Count));
    }
    JsonObject kept;
    unknown.WriteTo(kept);
    for (const SharedDrop& drop : _ISerializeableHelpers::Deserialize<SharedDrop>(kept, "dr"))
        owed.push_back(drop->ToItem());
    for (const SharedJob& job : jobs) {
        if (auto recipe = Settings()->GetRecipe(job->AsItem)) {
            owed.insert(owed.end(), recipe->Components.begin(), recipe->Components.end());
        } else if (!job->AsItem) {
            // Without its row nobody knows what was paid for it.
            owed.push_back(job->ToItem());
        }
    }
    for (int slot = Settings()->queueSlotsBasic + 1; slot <= queueSlots; ++slot)
        owed.push_back(Item::Gems(PriceOf(slot)));
    return owed;
}

// ---- Slots and speed ----

int ComponentJobQueueData::PriceOf(int slot) const {
    return Settings()->SlotPrice.EvaluateToInt({{"i", float(slot - Settings()->queueSlotsBasic)}});
}

int ComponentJobQueueData::SlotPrice(int slot) const {
    return slot == queueSlots + 1 && slot <= Settings()->queueSlotsMax ? PriceOf(slot) : -1;
}

bool ComponentJobQueueData::SlotPurchase() {
    int price = SlotPrice(queueSlots + 1);
    PlayerItems& items = *Entity()->GetPlayer()->Items;
    if (price <= 0 ||
        !items.RemoveItem(items.Gems()->id(), price, Entity()->ViewGameObject(), StatisticTag::SLOTBUY)) {
        return false;
    }
    ++queueSlots;
    Tell(OnQueueUpdate);
    return true;
}

bool ComponentJobQueueData::SpeedUp() {
    SharedJob job = GetCurrentJob();
    if (!job) return false;
    int price = GamePricing::SpeedUpPrice(*job, Entity()->EntityData()->Category());
    PlayerItems& items = *Entity()->GetPlayer()->Items;
    if (price > 0 && !items.RemoveItem(items.Gems()->id(), price, Entity()->ViewGameObject(),
                                       StatisticTag::RECIPE_SPEEDUP)) {
        return false;
    }
    DoCurrentJob();
    return true;
}

// ---- Saves ----

JsonObject ComponentJobQueueData::Serialize() {
    JsonObject data;
    if (!jobs.empty()) data.Set("jb", _ISerializeableHelpers::Serialize(jobs));
    if (!drops.empty()) data.Set("dr", _ISerializeableHelpers::Serialize(drops));
    if (queueSlots > Settings()->queueSlotsBasic) data.Set("s", queueSlots);
    unknown.WriteTo(data);
    return data.Count() > 0 ? data : JsonObject(nullptr);
}

void ComponentJobQueueData::Deserialize(const JsonObject& data) {
    jobs = _ISerializeableHelpers::Deserialize<SharedJob>(data, "jb");
    // More than any number of slots allows comes from a damaged or hostile record, and would hold up the
    // game.
    if (jobs.size() > mostJobs) jobs.resize(mostJobs);
    if (data.ContainsKey("dr")) {
        drops = _ISerializeableHelpers::Deserialize<SharedDrop>(data, "dr");
        unknown.Clear();
        std::erase_if(drops, [this](const SharedDrop& drop) {
            // An old save may hold empty drops, which can still be claimed.
            if (drop->ID < 0 || drop->AsItem) return false;
            unknown.Keep("dr", drop->Serialize());
            return true;
        });
    }
    int slots = JSONHelper::Get(data, "s", int(Settings()->queueSlotsBasic));
    queueSlots = slots < Settings()->queueSlotsBasic
                     ? Settings()->queueSlotsBasic
                     : std::uint8_t(std::min<int>(slots, Settings()->queueSlotsMax));
}
