#include "sdk/Scripts/Zones/AreaManager.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"
#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapSimple.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

void AreaManager::Fields(FieldVisitor& fields) {
    AreaInfoController::Fields(fields);
    fields("CustomController", CustomController);
}

void AreaManager::OnWake() {
    current.TakeLatest(this);
    for (Area* area : GetObject()->GetComponentsInChildren<Area>(true)) {
        if (area->Index() < 0 || GetArea(area->Index())) {
            Log::Error("Area " + area->GetObject()->name + " needs a number of its own");
            continue;
        }
        allAreas.emplace_back(area);
    }
}

void AreaManager::Start() {
    GameCamera::OnEmptyClick.Add(this, &AreaManager::OnEmptyClick);
    // Who taps something elsewhere has chosen that instead.
    GameCamera::OnClick.Add(this, [this](SceneObject* tapped) {
        if (tapped && FindArea(tapped->Position()) != selectedArea) Deselect();
    });
}

// ---- Lookups ----

AreaInfoController* AreaManager::Controller() {
    return current->CustomController ? current->CustomController.Get() : current.Get();
}

Area* AreaManager::GetArea(int index) {
    if (!current) return nullptr;
    auto found =
        std::ranges::find(current->allAreas, index, [](const Ref<Area>& area) { return area->Index(); });
    return found == current->allAreas.end() ? nullptr : found->Get();
}

bool AreaManager::GetUnlocked(int index) {
    Area* area = GetArea(index);
    return !area || area->Unlocked();
}

bool AreaManager::GetAvailable(int index) {
    // Without areas all land is open.
    if (!current || current->allAreas.empty()) return true;
    Area* area = GetArea(index);
    return area && area->Unlocked() && area->Mode == Area::AreaMode::Normal;
}

Area* AreaManager::FindArea(const Vector3& point) {
    return MapSimple::instance() ? GetArea(MapSimple::instance()->AreaGet(point)) : nullptr;
}

AreaManager::Areas AreaManager::AreasInProgress() const {
    Areas found;
    std::ranges::copy_if(allAreas, std::back_inserter(found),
                         [](const Ref<Area>& area) { return area->UnlockFinishTime() > 0; });
    return found;
}

bool AreaManager::IsFirstArea() const {
    return std::ranges::none_of(allAreas, [](const Ref<Area>& area) {
        bool isReady = area->UnlockFinishTime() > 0 && area->UnlockFinishTime() < Clocks::time;
        return (area->Unlocked() && !area->UnlockedByDefault) || isReady;
    });
}

int AreaManager::BoughtBeside(const Area* area, bool isOpen) const {
    return int(std::ranges::count_if(allAreas, [area, isOpen](const Ref<Area>& other) {
        if (other == area || other->UnlockedByDefault) return false;
        return other->Unlocked() || (!isOpen && other->UnlockFinishTime() > 0);
    }));
}

bool AreaManager::GetAreaUnlockable(const Area* area) {
    return HasLevel(area->Level, "Level_needed") && HasPeople(area->Population);
}

// ---- State ----

void AreaManager::Apply() {
    Areas all = allAreas;
    for (const Ref<Area>& area : all) area->Set(area->Unlocked() || area->UnlockedByDefault, false);
    for (const Ref<Area>& area : all) area->Apply(false);
    OnAreasApplied();
}

void AreaManager::ListUnlocked(Area* area) {
    std::erase_if(AreasUnlocked,
                  [area](const Ref<Area>& other) { return other == area && !area->Unlocked(); });
    bool isListed = Extensions::Contains(AreasUnlocked, area);
    if (area->Unlocked() && area->Mode == Area::AreaMode::Normal && !isListed)
        AreasUnlocked.emplace_back(area);
}

// ---- The player chooses one ----

void AreaManager::OnEmptyClick() {
    // Who is building would lose what he holds to the offer.
    if (!Player::Active()->IsCurrent() || Map::IsDragging()) return;
    Deselect();
    Area* area = FindArea(GameCamera::instance()->ScreenPointToNavCoord(Pointer::Position()));
    if (!area || !area->IsClickable()) return;
    Activate(area->Index());
    OnAreaSelect(area);
}

void AreaManager::Activate(int index) {
    if (selectedArea != GetArea(index)) {
        Select(index);
    } else if (OnActivate) {
        OnActivate();
    }
}

void AreaManager::Select(int index) {
    Deselect();
    selectedArea = GetArea(index);
    if (selectedArea) selectedArea->ToggleHighlight(true);
}

void AreaManager::Deselect() {
    if (selectedArea) selectedArea->ToggleHighlight(false);
    selectedArea = nullptr;
}

void AreaManager::OnAreaSelect(Area* area) {
    if (area->UnlockFinishTime() <= 0) return OfferArea(area);
    if (area->DoUnlock()) return;
    auto* progress = GUIManager::GetWindow<UIProgressInterface>();
    if (!progress) return;
    progress->Open(
        area->UnlockFinishTime(), area->UnlockTime(), Language::Get("area"),
        [area = Ref<Area>(area)] {
            if (area) area->SpeedUp();
            if (Ref<UIFeedBase> open = UIFeedBase::CurrentFeedWindow) open->Close();
        },
        [area = Ref<Area>(area)] {
            return !area || current->IsFirstArea() ? 0 : GamePricing::SpeedUpPrice(area->UnlockFinishTime());
        });
}

void AreaManager::OfferArea(Area* area) {
    // Whoever can pay gets it, whatever the level.
    UIDialog::ShowOffer(Language::Get("extend_farm"), Language::Get("buy_area_question"), area->Price(),
                        [area = Ref<Area>(area)] {
                            if (area) area->DoUnlock();
                        });
}
