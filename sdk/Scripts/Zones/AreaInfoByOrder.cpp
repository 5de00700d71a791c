#include "sdk/Scripts/Zones/AreaInfoByOrder.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "sdk/Scripts/Zones/AreaManager.h"

void AreaInfoByOrder::UnlockInfo::Fields(FieldVisitor& fields) {
    fields("Level", Level)("Population", Population)("UnlockTime", UnlockTime)("Price", Price)("Rewards",
                                                                                               Rewards);
}

void AreaInfoByOrder::Fields(FieldVisitor& fields) {
    AreaInfoController::Fields(fields);
    fields("LevelNeededTag", LevelNeededTag)("OrderedInfo", OrderedInfo);
}

const AreaInfoByOrder::UnlockInfo* AreaInfoByOrder::At(int number) const {
    if (OrderedInfo.empty()) return nullptr;
    return &OrderedInfo[std::size_t(std::clamp(number, 0, int(OrderedInfo.size()) - 1))];
}

const AreaInfoByOrder::UnlockInfo* AreaInfoByOrder::TermsOf(const Area* area) const {
    return At(AreaManager::instance()->BoughtBeside(area, false));
}

bool AreaInfoByOrder::GetAreaUnlockable(const Area* area) {
    const UnlockInfo* terms = TermsOf(area);
    if (!terms) return true;
    return HasLevel(area->Level != 0 ? area->Level : terms->Level, LevelNeededTag.tag) &&
           HasPeople(area->Population > 0 ? area->Population : terms->Population);
}

ItemList AreaInfoByOrder::GetAreaPrice(const Area* area, const ItemList&) {
    const UnlockInfo* terms = TermsOf(area);
    return terms ? terms->Price : ItemList();
}

ItemList AreaInfoByOrder::GetAreaReward(const Area* area, const ItemList&) {
    // The first that opens pays the first reward.
    const UnlockInfo* terms = At(AreaManager::instance()->BoughtBeside(area, true));
    return terms ? terms->Rewards : ItemList();
}

int AreaInfoByOrder::GetAreaUnlockTime(const Area* area, int) {
    const UnlockInfo* terms = TermsOf(area);
    return terms ? terms->UnlockTime : 0;
}
