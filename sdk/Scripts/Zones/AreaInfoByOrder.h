#pragma once

#include <vector>

#include "sdk/Scripts/Localization/StringLocale.h"
#include "sdk/Scripts/Zones/AreaInfoController.h"

// The first area that is bought has the first terms, whichever it is.
class AreaInfoByOrder : public AreaInfoController {
public:
    struct UnlockInfo {
        int Level = 0;
        int Population = 0;
        int UnlockTime = 0;
        ItemList Price;
        ItemList Rewards;
        void Fields(FieldVisitor& fields);
    };

    StringLocale LevelNeededTag{"Level_needed"};
    std::vector<UnlockInfo> OrderedInfo;

    void Fields(FieldVisitor& fields) override;
    bool GetAreaUnlockable(const Area* area) override;
    ItemList GetAreaPrice(const Area* area, const ItemList& own) override;
    ItemList GetAreaReward(const Area* area, const ItemList& own) override;
    int GetAreaUnlockTime(const Area* area, int own) override;

private:
    // The last one goes on holding; none when there are no terms.
    const UnlockInfo* At(int number) const;
    const UnlockInfo* TermsOf(const Area* area) const;
};
