#include "game/Scripts/GUI/Windows/Progress/DayItemPrefab.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "game/Scripts/GUI/SpriteToggle.h"
#include "sdk/Scripts/Localization/Language.h"

void DayItemPrefab::Fields(FieldVisitor& fields) {
    ItemPrefab::Fields(fields);
    fields("currentDayImage", currentDayImage)("bg", bg)("dayText", dayText);
}

void DayItemPrefab::Init(const SharedItem& bonus, int day, int currentDay, bool isLast) {
    Init(bonus->id(), std::to_string(bonus->Count));
    dayText->text = Language::Get("daily_day", {std::to_string(day + 1)});
    if (currentDayImage) currentDayImage->SetEnabled(day == currentDay);
    if (!bg) return;
    if (isLast) {
        bg->image->SetEnabled(currentDay < day);
    } else {
        bg->SetActive(currentDay >= day);
    }
}
