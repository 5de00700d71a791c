#include "game/Scripts/GUI/UITimeSlider.h"

#include <algorithm>
#include <string>

#include "engine/interface/Label.h"
#include "game/Scripts/GUI/MainSlider.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/Clocks.h"

void UITimeSlider::SetValue(int value) {
    slider->SetValue(std::max(minWidth, maxValue > 0 ? Share(float(maxValue - value)) : 1));
    if (!countText) return;
    std::string duration = Clocks::SecToTime(float(value));
    countText->text = Tag.empty() ? duration : Language::Get(Tag, {duration});
}
