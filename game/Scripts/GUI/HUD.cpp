#include "game/Scripts/GUI/HUD.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "game/Scripts/GUI/StorageIndicator.h"
#include "game/Scripts/GUI/UIValueSlider.h"
#include "game/Tovrana/Population.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/User/Player.h"

namespace {
Ref<HUD> current;
}

void HUD::IndicatorLink::Fields(FieldVisitor& fields) {
    fields("ItemID", ItemID)("Indicator", Indicator);
}

Ref<HUD> HUD::instance() {
    return current;
}
void HUD::InitStatics() {
    current = nullptr;
}

void HUD::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("links", links)("storageIndicatorList", storageIndicatorList)("people", people);
}

void HUD::OnWake() {
    current = this;
    Pending("HUD::SetupResourceParticles");
    storageIndicatorList->Clear();
    for (const auto& storage : Player::Current()->Items->Storages) {
        auto* indicator =
            static_cast<StorageIndicator*>(storageIndicatorList->getElement(int(storageIndicators.size())));
        indicator->Init(storage->StorageName.tag);
        storageIndicators.emplace_back(indicator);
    }
    Player::OnLoaded.Add(this, &HUD::OnLoaded);
    PlayerItems::ItemUpdatedEventEndGlobal.Add(this, &HUD::OnItem);
    Population::OnValuesGlobalChanged.Add(this, &HUD::OnPopulation);
}

Ref<ResourceIndicator> HUD::GetIndicator(int id) const {
    auto link = std::find_if(links.rbegin(), links.rend(),
                             [id](const IndicatorLink& link) { return link.ItemID == id; });
    if (link != links.rend()) return link->Indicator;
    const PlayerItems& items = *Player::Current()->Items;
    for (std::size_t i = 0; i < storageIndicators.size(); ++i) {
        if (items.Storages[i].get() == items.GetStorage(id)) return storageIndicators[i];
    }
    return nullptr;
}

void HUD::OnLoaded(Player* player, bool) {
    if (!player->IsCurrent()) return;
    for (const IndicatorLink& link : links) {
        link.Indicator->SetValue(player->Items->ItemCount(link.ItemID));
        if (auto bar = link.Indicator->GetComponent<UIItemCountSlider>()) bar->Init();
    }
    OnPopulation(player->Population);
}

void HUD::OnItem(Player* player, int id, int, SceneObject*, DisplayType, bool) {
    ResourceIndicator* indicator = player->IsCurrent() ? GetIndicator(id) : nullptr;
    if (!indicator) return;
    indicator->SetTargetValue(player->Items->ItemCount(id), 1);
    indicator->ValueTweenProgress();
    indicator->FinalPulse();
}

void HUD::OnPopulation(Population* population) {
    if (population == Player::Current()->Population) people->SetValue(population->population());
}
