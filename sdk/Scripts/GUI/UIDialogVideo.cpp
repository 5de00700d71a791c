#include "sdk/Scripts/GUI/UIDialogVideo.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Plugins/AdsZelmik.h"
#include "sdk/Scripts/User/Player.h"

void UIDialogVideo::Fields(FieldVisitor& fields) {
    UIDialogPart::Fields(fields);
    fields("Icon", Icon)("CountText", CountText)("WatchButton", WatchButton)("Panel", Panel);
}

void UIDialogVideo::Init(const SharedItem& item, const std::function<void()>& onWatched) {
    Icon->sprite = item->Data() ? item->Data()->icon : nullptr;
    CountText->text = "x" + std::to_string(item->Count);
    // Another dialog may have taken this one's place by the end of the video.
    WatchButton->onClick.Clear();
    WatchButton->onClick.Add(this, [owner = Owner, shown = Owner->ShownCount(), item, onWatched, this] {
        Panel->SetActive(false);
        AdsZelmik::ShowRewardVideo(
            [=](bool isWatched) {
                if (isWatched) {
                    Player::Current()->Items->AddItem(item, nullptr, StatisticTag::PROMO,
                                                      ProcessMethod::NoCheck, DisplayType::Popup);
                    if (onWatched) onWatched();
                } else {
                    SoaringText::Say(Language::Get("ads_skipped"));
                }
                if (owner && owner->IsOpened() && owner->ShownCount() == shown) owner->Close();
            },
            AdTag::item_craft.Value);
    });
    Panel->SetActive(item->id() != Item::CoinID() && AdsZelmik::RewardVideoReady(AdTag::item_craft));
}
