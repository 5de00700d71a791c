#include "sdk/Scripts/Entities/Behaviours/Repairable.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Entities/EntityModeSwitcher.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

namespace {

constexpr float paleOpacity = 0.6f;
constexpr std::uint8_t openingPriority = 200;

}  // namespace

void Repairable::InitRepair() {
    pack = building.EntityData()->GetPack(building.GetPlayer());
    Job = building.GetData<ComponentJobQueueData>();
    Map = building.GetData<ComponentMapObjectData>();
    if (Job) {
        const ComponentJobQueueSettings& settings = *Job->Settings();
        RepairInfo = settings.GetRecipe(ItemDatabase::instance()->expId());
        if (!RepairInfo && !settings.RecipeList.empty()) RepairInfo = settings.RecipeList.front();
        Job->OnProduceFinish.Add(&building, [this](ComponentJobQueueData*, SharedJob) { OnWorkDone(); });
    }
    if (Map) Map->OnSelectFirst.Add(&building, [this](bool isOwnTown) { return OnTap(isOwnTown); });
}

void Repairable::SetIsRepaired(bool value) {
    ReadIsRepaired(value);
    if (value) DidRepaired();
}

void Repairable::ReadIsRepaired(bool value) {
    bool isChanged = std::exchange(isRepaired, value) != value;
    if (isChanged) Refresh();
    if (!value) return;
    Extensions::Tell(OnRepaired, this);
    AnnounceRepaired();
}

int Repairable::GetUnlockLevel() const {
    return std::max(RepairInfo ? RepairInfo->Level : 1, Area ? int(Area->Level) : 1);
}

// ---- The player taps it ----

bool Repairable::OnTap(bool isOwnTown) {
    if (!isOwnTown) return true;
    if (IsRepairing()) {
        TapTent();
        return true;
    }
    if (isRepaired) return false;
    if (!RepairInfo || Refuse()) return true;
    if (!CanOfferRepair()) return false;
    OfferRepair();
    return true;
}

bool Repairable::Refuse() {
    Area = AreaManager::FindArea(building.ViewObjectWorldPosition());
    if (RefuseOutOfReach()) return true;
    int level = GetUnlockLevel();
    bool isTooEarly = building.GetPlayer()->level() < level;
    bool isLandOffered = Area && !Area->Unlocked() && Area->IsClickable();
    if (isLandOffered) {
        AreaManager::instance()->Activate(Area->Index());
        AreaManager::instance()->OnAreaSelect(Area);
    }
    if (isTooEarly) SoaringText::SayLevel(level);
    return isTooEarly || isLandOffered;
}

void Repairable::OfferRepair() {
    UIDialog::ShowWork(*building.EntityData(), RepairInfo->Components,
                       [this, own = Ref<EntityBase>(&building)] {
                           if (own) TryRepair(false);
                       });
}

void Repairable::TapTent() {
    if (!Job->GotDrop()) {
        if (auto* progress = GUIManager::GetWindow<UIProgressInterface>()) progress->Open(&building);
        return;
    }
    if (isTentOpenening || !pack || pack->FinalizePrice.empty()) return CompleteRepairing();
    UIDialog::ShowWork(*building.EntityData(), pack->FinalizePrice, [this, own = Ref<EntityBase>(&building)] {
        if (!own) return;
        ItemList products;
        for (const SharedDrop& drop : Job->GetDrop()) products.push_back(drop->ToItem());
        if (!HasRoomFor(products)) return;
        Payment::PayFor(
            pack->FinalizePrice, StatisticTag::COMPLETE,
            [this, own] {
                if (!own || !IsRepairing()) return false;
                CompleteRepairing();
                // The storage may have filled meanwhile.
                return !IsRepairing();
            },
            building.ViewGameObject());
    });
}

// ---- Work ----

bool Repairable::HasRoomFor(const ItemList& products) const {
    return building.GetPlayer()->Items->CanAddItems(products, ProcessMethod::Reject, true);
}

bool Repairable::TryRepair(bool forced) {
    if (isRepaired || IsRepairing() || !RepairInfo) return false;
    PlayerItems& items = *building.GetPlayer()->Items;
    bool isInstant = RepairInfo->Time <= 0;
    if (isInstant && !HasRoomFor({RepairInfo->Product})) return false;
    if (!forced &&
        !items.RemoveItems(RepairInfo->Components, building.ViewGameObject(), StatisticTag::REPAIR)) {
        Payment::PayFor(
            RepairInfo->Components, StatisticTag::REPAIR,
            [this, own = Ref<EntityBase>(&building)] { return own && TryRepair(true); },
            building.ViewGameObject());
        return false;
    }
    if (isInstant) {
        items.AddItem(RepairInfo->Product, building.ViewGameObject(), StatisticTag::REPAIR);
        SetIsRepaired(true);
        return true;
    }
    Job->AddJob(*RepairInfo);
    if (!building.ViewObject) return true;
    if (UseTent) {
        building.ViewObjectDestroy();
        building.ViewObjectCreate();
    } else {
        Refresh();
    }
    Extensions::Tell(OnConfirm, true);
    return true;
}

void Repairable::OnWorkDone() {
    if (Ref<TentGenerator> tent = Tent()) tent->SetRibbonVisible(true);
}

void Repairable::CompleteRepairing() {
    if (isTentOpenening || !Job->ClaimDropAll()) return;
    isTentOpenening = true;
    Map->IsClickableSet(&building, false, openingPriority);
    if (!isRepaired) SetIsRepaired(true);
    Extensions::Tell(OnFinalClick);
    if (!Tent()) Build();
}

void Repairable::Build() {
    isTentOpenening = false;
    if (Tent()) {
        // The opened tent ends its own way.
        if (Map->mapObject) Map->mapObject->Leave();
        building.ViewObjectDestroy(true);
        building.ViewObjectCreate();
    } else {
        Refresh();
    }
    Map->IsClickableReset(&building);
    Extensions::Tell(OnBoxOpen);
}

// ---- What is seen ----

Ref<TentGenerator> Repairable::Tent() const {
    return building.GetViewComponentInChildren<TentGenerator>();
}

const EntityData* Repairable::ShownRow(const EntityData* row) const {
    const EntityData* tent = UseTent && IsRepairing() ? EntityBuilder::DatabaseEntry() : nullptr;
    return tent ? tent : row;
}

void Repairable::ShowRepair() {
    if (Ref<TentGenerator> tent = Tent()) {
        tent->Cover(building, !Job->GotJob());
    } else {
        Refresh();
    }
}

void Repairable::SetMode(int mode) {
    if (auto switcher = building.GetViewComponentInChildren<EntityModeSwitcher>()) switcher->SetMode(mode);
}

void Repairable::InitPaleView() {
    Player::OnLevelUp.Add(&building, [this](Player*) { RefreshView(); });
    OnConfirm.Add(&building, [this](bool) {
        SetVisibility(1);
        if (auto anim = building.GetData<ComponentAnimatorData>()) anim->SwitchToState("on");
    });
}

void Repairable::RefreshView() {
    if (isRepaired || IsRepairing()) return;
    SetVisibility(paleOpacity);
    bool isReady = RepairInfo && building.GetPlayer()->level() >= RepairInfo->Level;
    if (auto anim = building.GetData<ComponentAnimatorData>()) anim->SwitchToState(isReady ? "ready" : "off");
}

void Repairable::SetVisibility(float opacity) {
    SceneObject* view = building.ViewGameObject();
    if (!view) return;
    for (SpriteRenderer* renderer : view->GetComponentsInChildren<SpriteRenderer>(true))
        renderer->color = Color::White().WithAlpha(opacity);
}
