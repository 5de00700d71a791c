#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefabBuyItem.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/interface/RectangleNode.h"
#include "engine/interface/ScrollView.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/Scene.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "game/Scripts/GUI/Windows/Shop/ShopButton.h"
#include "game/Scripts/GUI/Windows/Shop/ShopItem.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/IEntityView.h"
#include "sdk/Scripts/GUI/PooledScrollPanel.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/User/Player.h"

using TutorialPosition = UITutorialInterface::TutorialPosition;

void TutorialPrefabBuyItem::Fields(FieldVisitor& fields) {
    TutorialPrefab::Fields(fields);
    fields("Entity", Entity)("AutoTarget", AutoTarget)("DesiredCount", DesiredCount);
    fields("QuitIsUnbuyable", QuitIsUnbuyable)("UsePreferedPosition", UsePreferedPosition);
    fields("PreferedPosition", PreferedPosition)("TextClickShop", TextClickShop);
    fields("TextSelectCategory", TextSelectCategory)("TextSelectSubcategory", TextSelectSubcategory);
    fields("TextBuyObject", TextBuyObject)("TextConfirmBought", TextConfirmBought);
    fields("SpeakerObject", SpeakerObject)("UnblockOpenPart", UnblockOpenPart);
    fields("AutoCloseShop", AutoCloseShop)("AutoOpen", AutoOpen);
}

std::string TutorialPrefabBuyItem::Autoname() const {
    return TutorialPrefab::Autoname() + (Entity ? ": " + Entity->name : "");
}

// ---- From begin to end ----

void TutorialPrefabBuyItem::OnBegin() {
    Owner->Targets().clear();
    Owner->UITargets().clear();
    desiredCountTemp = DesiredCount > 0 ? DesiredCount : CountBought() - DesiredCount;
    if (!CanBuy()) return Complete();
    path = ShopWindow::instance()->GetItemPath(Entity);
    if (!path) {
        Log::Error(name() + " asks for what the shop doesn't sell");
        return Complete();
    }
    if (UsePreferedPosition) {
        preferedPositionTrans = Scenes::Active()->AddObject("temp");
        UpdatePreferedPosition(nullptr);
    }
    builder = nullptr;
    Listen();
    state = IsAvailable() ? State::Shopping : State::WaitForAvailable;
    AddPause();
    if (AutoOpen == OpenType::OpenShop) ShopWindow::Show(Entity);
    UpdateStage();
}

void TutorialPrefabBuyItem::OnEnd() {
    StopListening();
    if (preferedPositionTrans) Destroy(preferedPositionTrans);
    preferedPositionTrans = nullptr;
    if (AutoCloseShop) WindowBase::Close<ShopWindow>();
    HideMessage();
    FloatingGUI::Hide(PointerOwner());
    GameCamera::instance()->Zoom(GameCamera::ZoomLevel::Normal);
}

TutorialPrefab::StateRes TutorialPrefabBuyItem::OnStageChangedLast() {
    UITutorialInterface::Hide(false);
    return StateRes::Continue;
}

int TutorialPrefabBuyItem::CountBought() const {
    return int(Player::Current()->Entities->GetEntities(Entity).size());
}

bool TutorialPrefabBuyItem::IsAvailable() const {
    return Entity->CanBuy(Player::Current()) == EntityData::CanBuyResult::Success;
}

bool TutorialPrefabBuyItem::CanBuy() const {
    return CountBought() < desiredCountTemp && !(QuitIsUnbuyable && !IsAvailable());
}

// ---- What it hears ----

void TutorialPrefabBuyItem::Listen() {
    Map::BeforeDragCancel.Add(this, &TutorialPrefabBuyItem::NotAllowed);
    Map::BeforeDragCancel.Add(this, &TutorialPrefabBuyItem::OnMissplaced);
    Map::OnDragFinalize.Add(this, &TutorialPrefabBuyItem::OnDragFinalize);
    EntityBuilder::OnGlobalPlaced.Add(this, &TutorialPrefabBuyItem::OnPlaced);
    if (Entity->GetBuildTime(Player::Current()) > 0) {
        EntityBuilder::OnGlobalConfirm.Add(this, &TutorialPrefabBuyItem::OnBought);
    } else {
        EntityBuilder::OnGlobalBuilt.Add(this, &TutorialPrefabBuyItem::OnBuilt);
    }
    Ref<ShopWindow> shop = ShopWindow::instance();
    shop->OnThisOpened.Add(this, &TutorialPrefabBuyItem::OnShopOpen);
    shop->OnThisClosed.Add(this, &TutorialPrefabBuyItem::UpdateStageIfNotBuying);
    ShopWindow::OnCategoryChanged.Add(this, &TutorialPrefabBuyItem::UpdateStage);
    ShopWindow::OnSubcategoryChanged.Add(this, &TutorialPrefabBuyItem::UpdateStage);
    Player::Current()->Items->ItemsUpdatedEvent.Add(this, &TutorialPrefabBuyItem::CheckAvailable);
}

void TutorialPrefabBuyItem::StopListening() {
    Map::BeforeDragCancel.RemoveAll(this);
    Map::OnDragFinalize.RemoveAll(this);
    EntityBuilder::OnGlobalPlaced.RemoveAll(this);
    EntityBuilder::OnGlobalConfirm.RemoveAll(this);
    EntityBuilder::OnGlobalBuilt.RemoveAll(this);
    if (Ref<ShopWindow> shop = ShopWindow::instance()) {
        shop->OnThisOpened.RemoveAll(this);
        shop->OnThisClosed.RemoveAll(this);
        ListenToCells(false);
    }
    ShopWindow::OnCategoryChanged.RemoveAll(this);
    ShopWindow::OnSubcategoryChanged.RemoveAll(this);
    if (Ref<Player> player = Player::Current()) player->Items->ItemsUpdatedEvent.RemoveAll(this);
}

void TutorialPrefabBuyItem::ListenToCells(bool isListening) {
    PooledScrollPanel& cells = *ShopWindow::instance()->items;
    cells.OnItemShow.RemoveAll(this);
    cells.OnItemHide.RemoveAll(this);
    if (!isListening) return;
    cells.OnItemShow.Add(this, &TutorialPrefabBuyItem::OnTargetShown);
    cells.OnItemHide.Add(this, &TutorialPrefabBuyItem::OnTargetHidden);
}

void TutorialPrefabBuyItem::NotAllowed(bool& isAllowed, bool) {
    if (GameCamera::IsRestricted(GameCamera::Restrictions::UI)) isAllowed = false;
}

void TutorialPrefabBuyItem::OnMissplaced(bool&, bool isFailed) {
    MapObject* dragged = isFailed ? Map::instance()->CurrenltyDragged() : nullptr;
    auto* site = dragged ? dynamic_cast<EntityBuilder*>(dragged->Entity()) : nullptr;
    if (site && !site->IsSet() && site->Entity() == Entity) TutorialPurchaseActionFail(instanceName());
}

void TutorialPrefabBuyItem::OnPlaced(EntityBuilder* site) {
    if (site->Entity() != Entity) return;
    builder = site;
    // The site allows what it is asked; the last answer counts.
    Map::BeforeDragCancel.Remove(this, &TutorialPrefabBuyItem::NotAllowed);
    Map::BeforeDragCancel.Add(this, &TutorialPrefabBuyItem::NotAllowed);
    state = State::Placing;
    UpdatePreferedPosition(site);
    UpdateStage();
}

void TutorialPrefabBuyItem::OnBought(EntityBuilder* site, bool isBought) {
    OnBuilt(site, isBought);
}

void TutorialPrefabBuyItem::OnBuilt(EntityBase* entity, bool isBought) {
    if (IsPlaying() && entity->PlacedData() == Entity) Finisher(entity, isBought);
}

void TutorialPrefabBuyItem::OnShopOpen() {
    if (AutoOpen == OpenType::CategorySelect) ShopWindow::instance()->changeCategory(Entity);
}

void TutorialPrefabBuyItem::UpdateStageIfNotBuying() {
    if (!Map::IsDragging()) UpdateStage();
}

// Something else was bought or moved.
void TutorialPrefabBuyItem::OnDragFinalize(MapObject*) {
    if (state != State::Placing) UpdateStageIfNotBuying();
}

void TutorialPrefabBuyItem::CheckAvailable(int, int, StatisticTag) {
    if (state != State::WaitForAvailable || !IsAvailable()) return;
    state = State::Shopping;
    UpdateStage();
}

void TutorialPrefabBuyItem::OnTargetShown(PooledScrollPanelItem* cell) {
    if (static_cast<ShopItem*>(cell)->Entity() == Entity) UpdateStage();
}

// ---- What it shows ----

void TutorialPrefabBuyItem::UpdateStage() {
    if (IsComplete() || !IsPlaying()) return;
    HideMessage();
    FloatingGUI::Hide(PointerOwner());
    GameCamera::Disallow(this);
    ListenToCells(false);
    if (state == State::Placing) return ShowPlacing();
    if (state == State::End) return;
    const ShopWindow& shop = *ShopWindow::instance();
    bool isShown = shop.IsOpened() && shop.IsSubcatSelected(path);
    if (isShown) return ShowItem();
    ShowPosition(false);
    if (!shop.IsOpened()) {
        Point(ShopButton::Instance()->GetObject(), Vector3::Up(), 0, TextClickShop,
              TutorialPosition::OverHead);
        if (UnblockOpenPart) GameCamera::Allow(this, GameCamera::Restrictions::Everything);
    } else if (!shop.IsCategorySelected(path)) {
        Point(shop.GetCategoryObject(path), Vector3::Right(), -90, TextSelectCategory,
              TutorialPosition::TopRight);
    } else {
        Point(shop.GetSubcategoryObject(path), Vector3::Right(), -90, TextSelectSubcategory,
              TutorialPosition::TopRight);
    }
}

void TutorialPrefabBuyItem::Point(SceneObject* widget, const Vector3& side, float rotation,
                                  const StringLocale& text, TutorialPosition position) {
    ShowMessage(text, position, SpeakerObject);
    FloatingGUI::ArrowShow(PointerOwner(), widget, side, rotation);
    GameCamera::Allow(this, GameCamera::Restrictions::None, {}, {widget});
}

void TutorialPrefabBuyItem::ShowItem() {
    const ShopWindow& shop = *ShopWindow::instance();
    ListenToCells(true);
    SceneObject* cells = shop.scroller->content->GetObject();
    SceneObject* cell = shop.GetItemObject(path, false);
    // The player scrolls to it.
    if (!cell) return GameCamera::Allow(this, GameCamera::Restrictions::None, {}, {cells});
    GameCamera::Allow(this, GameCamera::Restrictions::None, {}, {cells, cell});
    ShowMessage(TextBuyObject, TutorialPosition::TopRight, SpeakerObject);
    FloatingGUI::HandBegin(PointerOwner(), cell, Easing::easeInOutBack);
    SceneObject* goal = Goal();
    if (!goal) return FloatingGUI::HandAppend(PointerOwner(), cell, nullptr, {3, -1, 0});
    FloatingGUI::HandAppend(PointerOwner(), goal);
    GameCamera::instance()->Show(goal->Position());
    if (goal != preferedPositionTrans) return;
    ShowPosition(true);
    GameCamera::instance()->Zoom(GameCamera::ZoomLevel::Normal);
}

void TutorialPrefabBuyItem::ShowPlacing() {
    ShowMessage(TextConfirmBought, TutorialPosition::Top, SpeakerObject);
    ShowPosition(true);
    MapObject* dragged = Map::instance()->CurrenltyDragged();
    SceneObject* goal = Goal();
    if (dragged && goal) {
        FloatingGUI::HandBegin(PointerOwner(), dragged->GetObject());
        FloatingGUI::HandAppend(PointerOwner(), goal);
    }
    GameCamera::Allow(this, GameCamera::Restrictions::Zoom | GameCamera::Restrictions::Move, {builder.Get()},
                      {builder->BubbleNode()});
}

SceneObject* TutorialPrefabBuyItem::Goal() const {
    const EntityData* parent = Entity->GetParent();
    EntityBase* first = parent ? Player::Current()->Entities->GetEntity(parent) : nullptr;
    return first && first->ViewGameObject() ? first->ViewGameObject() : preferedPositionTrans;
}

// ---- The marked place ----

void TutorialPrefabBuyItem::UpdatePreferedPosition(const EntityBuilder* site) {
    if (!preferedPositionTrans) return;
    Vector3 place =
        Map::SnapToNavGrid(PreferedPosition, ComponentMapObject::GetSize(Entity).value_or(Vector3::One()));
    if (site) Map::FindFreeSpace(site->MapObject(), PreferedPosition, place, 8);
    preferedPositionTrans->SetPosition(place);
}

void TutorialPrefabBuyItem::ShowPosition(bool isVisible) {
    if (!preferedPositionTrans) return;
    bool isShown = preferedPositionTrans->ChildCount() > 0;
    if (isShown == isVisible) return;
    if (!isVisible) return DestroyNow(preferedPositionTrans->GetChild(0));
    if (!Entity->prefab) return;
    SceneObject* model = Entity->prefab->Copy();
    model->SetParent(preferedPositionTrans, Keep::Local);
    model->SetLocalPosition({});
    model->SetActive(true);
    for (IEntityView* view : model->GetComponentsInChildren<IEntityView>(true)) view->Init(nullptr, Entity);
    for (Animator* animator : model->GetComponentsInChildren<Animator>(true)) animator->SetEnabled(false);
    for (ParticleEffect* effect : model->GetComponentsInChildren<ParticleEffect>(true)) effect->Stop();
    for (SpriteRenderer* picture : model->GetComponentsInChildren<SpriteRenderer>(true)) {
        picture->color.a = 0.2f;
    }
}

// ---- It was put down ----

void TutorialPrefabBuyItem::Finisher(EntityBase* entity, bool isBought) {
    ShowPosition(false);
    if (!isBought) Log::Info("It was cancelled! Damn it!");
    if (isBought && AutoTarget) Owner->Targets() = {entity};
    if (isBought && !CanBuy()) {
        if (UsePreferedPosition) MoveToPreferedPosition(entity);
        state = State::End;
        return TryContinue();
    }
    state = State::Shopping;
    UpdateStage();
}

// From nearby it slides exactly there.
void TutorialPrefabBuyItem::MoveToPreferedPosition(EntityBase* entity) {
    auto map = entity->GetData<ComponentMapObjectData>();
    if (!map || !map->mapObject) return;
    Vector3 size = map->MapSize();
    size.y = 0;
    float distance = Vector3::Distance(PreferedPosition, entity->ViewObjectWorldPosition());
    Vector3 place;
    if (distance <= 0.75f * size.Length() &&
        Map::FindFreeSpace(map->mapObject, PreferedPosition, place, -1)) {
        PlaceOnMap(entity, place);
    }
}
