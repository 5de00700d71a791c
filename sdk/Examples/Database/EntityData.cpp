#include "sdk/Examples/Database/EntityData.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/content/Content.h"
#include "engine/content/GivenFields.h"
#include "engine/view/Sprite.h"
#include "game/Tovrana/Population.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/Components/iComponent.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/EntityConnections.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

using Result = EntityData::CanBuyResult;

std::string TextOf(Result result) {
    if (result == Result::Success) return "Success";
    std::string text;
    for (const EnumMember& member : enumMembers<Result>) {
        if (!Extensions::CheckFlag(result, Result(member.value))) continue;
        if (!text.empty()) text += ", ";
        text += member.name;
    }
    return text;
}

const Player& PlayerOrCurrent(const Player* player) {
    return player ? *player : *Player::Current();
}

int Owned(const Player& player, const EntityData* row) {
    return int(player.Entities->GetEntities(row).size());
}

// A yard takes in no animals before it is built.
int Finished(const Player& player, const EntityData* row) {
    return int(std::ranges::count(player.Entities->GetEntities(row), row, &EntityBase::EntityDataActual));
}

}  // namespace

EntityData::CanBuyInfo::CanBuyInfo(CanBuyResult type) : Type(type), Message(TextOf(type)) {}

EntityData::EntityData() : shopPacks(1) {}
EntityData::~EntityData() = default;

void EntityData::Fields(FieldVisitor& fields) {
    DatabaseEntry::Fields(fields);
    fields("category", category)("IconGUI", IconGUI)("IndividualBehaviour", IndividualBehaviour);
    fields("prefab", prefab)("shopPacks", shopPacks);
}

void EntityData::AfterLoad() {
    DatabaseEntry::AfterLoad();
    // Content names what the shop sells.
    if (!GivenFields::Has(*this, "shopPacks")) shopPacks.clear();
    auto fault = [this](const char* message) { Content::Fault(*this, "\"" + name + "\" " + message); };
    if (!GivenFields::Has(*this, "category")) fault("has no category");
    if (!GivenFields::Has(*this, "prefab")) fault("has no prefab, so nobody would see it");
    if (!shopPacks.empty() || category == EntityCategory::Factory) CheckTexts();
    const ClassInfo* behaviour = IndividualBehaviour;
    if (behaviour && !behaviour->IsA(ClassInfo::Of<EntityBase>())) {
        fault("can't behave as its IndividualBehaviour, which is no class of entities");
    }
    if (std::ranges::any_of(shopPacks, [](const EntityBuildData& pack) { return pack.price <= 0; })) {
        fault("would be sold for nothing: one of its shopPacks has no price");
    }
    auto isEarlier = [](const EntityBuildData& a, const EntityBuildData& b) { return a.level < b.level; };
    if (!std::is_sorted(shopPacks.begin(), shopPacks.end(), isEarlier)) {
        fault("needs its shopPacks in the order of their levels");
    }
}

void EntityData::SetCategory(EntityCategory value) {
    if (value == category) return;
    SettingsFree();
    category = value;
    SetChanged();
}

const ClassInfo* EntityData::GetBehaviour() const {
    if (const ClassInfo* own = IndividualBehaviour) return own;
    const auto* table = static_cast<const EntityDatabase*>(Owner());
    if (!table) return nullptr;
    const EntityDatabase::CategorySettings* settings = table->GetSettings(category);
    const ClassInfo* ofCategory = settings ? settings->CustomBehaviour.Type() : nullptr;
    return ofCategory ? ofCategory : table->DefaultBehaviour.Type();
}

// ---- Packs ----

const EntityBuildData* EntityData::GetPack(const Player* player) const {
    const Player& buyer = PlayerOrCurrent(player);
    return GetPack(buyer.level(), Owned(buyer, this), buyer.Population->population());
}

const EntityBuildData* EntityData::GetPack(int level, int count, int population) const {
    const EntityBuildData* choice = nullptr;
    for (const EntityBuildData& pack : shopPacks) {
        if (pack.level > level) break;
        if (pack.maxSelfCount >= 0 && pack.maxSelfCount <= count) continue;
        if (!choice || (pack.PopulationRequired < population && pack.maxSelfCount < choice->maxSelfCount)) {
            choice = &pack;
        }
    }
    return choice ? choice : GetPackLast(level, population, count);
}

const EntityBuildData* EntityData::GetPackLast(const Player* player) const {
    CanBuyResult ignored{};
    return GetPackLast(ignored, player);
}

const EntityBuildData* EntityData::GetPackLast(CanBuyResult& result, const Player* player) const {
    const Player& buyer = PlayerOrCurrent(player);
    return GetPackLast(result, buyer.level(), buyer.Population->population(), Owned(buyer, this));
}

const EntityBuildData* EntityData::GetPackLast(int level, int population, int count) const {
    CanBuyResult ignored{};
    return GetPackLast(ignored, level, population, count);
}

const EntityBuildData* EntityData::GetPackLast(CanBuyResult& result, int level, int, int count) const {
    for (std::size_t i = shopPacks.size(); i-- > 0;) {
        const EntityBuildData& pack = shopPacks[i];
        if (pack.level <= level && (pack.maxSelfCount <= 0 || pack.maxSelfCount > count)) return &pack;
    }
    result |= CanBuyResult::FailInsufficientLevel;
    auto later = std::find_if(shopPacks.begin(), shopPacks.end(),
                              [level](const EntityBuildData& pack) { return pack.level > level; });
    return later == shopPacks.end() ? nullptr : &*later;
}

int EntityData::GetMaximum(const Player* player) const {
    const EntityBuildData* pack = GetPackLast(player);
    return pack ? pack->maxSelfCount : 0;
}

int EntityData::GetMinLevel() const {
    int lowest = -1;
    for (const EntityBuildData& pack : shopPacks) {
        if (lowest < 0 || pack.level < lowest) lowest = pack.level;
    }
    return lowest;
}

namespace {

SharedItem PriceOf(const EntityBuildData* pack) {
    return pack ? pack->Item() : Item::Coins(0);
}

}  // namespace

SharedItem EntityData::GetPrice(const Player* player) const {
    return PriceOf(GetPack(player));
}

SharedItem EntityData::SellPrice(const Player* player) const {
    const Player& seller = PlayerOrCurrent(player);
    return PriceOf(GetPack(seller.level(), Owned(seller, this) - 1, seller.Population->population()));
}

int EntityData::GetBuildTime(const Player* player) const {
    const EntityBuildData* pack = GetPack(player);
    return pack ? pack->time : 0;
}

int EntityData::GetBuildReward(const Player* player) const {
    const EntityBuildData* pack = GetPack(player);
    return pack ? pack->expOnBuild : 0;
}

const EntityData* EntityData::GetParent(const Player* player) const {
    const EntityBuildData* pack = GetPack(player);
    return pack ? pack->Parent : nullptr;
}

int EntityData::GetParentsRequired(const Player* player) const {
    const EntityBuildData* pack = GetPack(player);
    return pack ? pack->minParentCount : 0;
}

EntityData::CanBuyInfo EntityData::CanBuy(const Player* player) const {
    if (shopPacks.empty()) return CanBuyResult::FailNotBuyable;
    const Player& buyer = PlayerOrCurrent(player);
    CanBuyResult result = CanBuyResult::Success;
    const EntityBuildData* last = GetPackLast(result, &buyer);
    if (!last) return result;
    const EntityBuildData* pack = GetPack(&buyer);
    if (pack && buyer.Population->population() < pack->PopulationRequired)
        result |= CanBuyResult::FailPoplulationLimit;
    if (last->maxSelfCount > 0 && Owned(buyer, this) >= last->maxSelfCount)
        result |= CanBuyResult::FailLimitReached;
    bool canBuy = true;
    std::string message = "FailCustom";
    OnCanBuy(this, canBuy, message);
    if (!canBuy) return {result | CanBuyResult::FailCustom, message};
    if (last->Parent && (!pack || Finished(buyer, pack->Parent) < pack->minParentCount))
        result |= CanBuyResult::FailNeedParent;
    return result;
}

const std::vector<Ref<iComponent>>* EntityData::ComponentList() const {
    return &EntityConnections::CategoryComponentList(category);
}

std::string EntityData::GetCategoryKey() const {
    return std::string(NameOf(category));
}

// ---- Pack ----

void EntityBuildData::Fields(FieldVisitor& fields) {
    fields("level", level)("price", price)("time", time)("expOnBuild", expOnBuild)("maxSelfCount",
                                                                                   maxSelfCount);
    fields("itemType", _itemType)("FinalizePrice", FinalizePrice)("Parent", Parent);
    fields("minParentCount", minParentCount)("PopulationRequired", PopulationRequired);
}

const ItemData* EntityBuildData::itemType() const {
    if (!_itemType) {
        ItemDatabase::Rows currencies = ItemDatabase::instance()->getByCategory(ItemCategory::Currency);
        if (!currencies.empty()) _itemType = currencies.front();
    }
    return _itemType;
}

SharedItem EntityBuildData::Item() const {
    return ::Item::Make(itemType(), price);
}
