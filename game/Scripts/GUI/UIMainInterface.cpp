#include "game/Scripts/GUI/UIMainInterface.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Label.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/CityBillboard/CityBillboard.h"
#include "game/Scripts/GUI/HUD.h"
#include "game/Scripts/GUI/MagicButtonAnim.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "game/Scripts/GUI/UIItemCountSlider.h"
#include "game/Scripts/GUI/Windows/Friends/UISuperFriendly.h"
#include "game/Scripts/GUI/Windows/Progress/BillboardInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UIBank.h"
#include "game/Scripts/GUI/Windows/Progress/UIDailyBonus.h"
#include "game/Scripts/GUI/Windows/Progress/UILevelUpInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UISettingsInterface.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "game/Scripts/GUI/Windows/UIVoteInterface.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/Daily/EntityDaily.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UITutorialInterface.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Plugins/AdsZelmik.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "sdk/Scripts/User/PlayerExperience.h"
#include "sdk/Scripts/User/Players.h"

namespace {
// No tag of its own: the gems draw on the common pool of videos.
const AdTag freeGems("main_menu_ruby");
}  // namespace

void UIMainInterface::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("expSlider", expSlider)("settingsButton", settingsButton)("shopButton", shopButton);
    fields("freeCrystallButton", freeCrystallButton)("inStorageButton", inStorageButton);
    fields("addCrystalButton", addCrystalButton)("addCoinButton", addCoinButton);
    fields("renameCityButton", renameCityButton)("SpecialOfferButton", SpecialOfferButton);
    fields("newItemsInShopCountText", newItemsInShopCountText)("cityNameText", cityNameText);
    fields("specialOfferTime", specialOfferTime)("goHomeButton", goHomeButton);
    fields("hideAnimation", hideAnimation)("voteLevel", voteLevel)("voteStartExp", voteStartExp);
    fields("dailyLevel", dailyLevel)("_restockVoteHours", _restockVoteHours);
}

void UIMainInterface::OnWake() {
    UIEventManager::OnUIVisibilityChanged.Add(this, &UIMainInterface::NeedShowMainUi);
    MainInterface.TakeLatest(this);
    settingsButton->onClick.Add(this, &UIMainInterface::OpenSettings);
    shopButton->onClick.Add(this, &UIMainInterface::OpenShop);
    freeCrystallButton->onClick.Add(this, &UIMainInterface::FreeCrystal);
    addCrystalButton->onClick.Add(this, &UIMainInterface::BuyDiamonds);
    addCoinButton->onClick.Add(this, &UIMainInterface::BuyCoins);
    renameCityButton->onClick.Add(&BillboardInterface::Show);
    RefreshOfferButton(false);
    ShowHouseButton(false);
    Player::Current()->Items->ItemsUpdatedEvent.Add(this, &UIMainInterface::ItemUpdate);
    PlayerExperience::LevelUpEvent.Add(this, &UIMainInterface::OpenLevelUpWindow);
    Player::NewBuildingListUpdate.Add(this, &UIMainInterface::SetCountOfNewInShop);
    Player::OnActiveChanged.Add(this, &UIMainInterface::PlayerOnOnActiveChanged);
    CityBillboard::OnNameLoad.Add(this, &UIMainInterface::ShowCityName);
    // A town without a sign has no name.
    ShowCityName(CityBillboard::instance() ? CityBillboard::CityName() : "");
    Map::OnDragFinalize.Add(this, &UIMainInterface::OnMoveEnd);
    PlayerData::SerializationSubscribe<JsonObject>("vote", this, &UIMainInterface::Serialize,
                                                   &UIMainInterface::Deserialize);
}

void UIMainInterface::OnEnabled() {
    Player::OnLoaded.Add(this, &UIMainInterface::OnLoad);
    StartRoutine(this, WatchFreeCrystal());
}
void UIMainInterface::OnDisabled() {
    Player::OnLoaded.Remove(this, &UIMainInterface::OnLoad);
}

void UIMainInterface::OnLoad(Player* player, bool) {
    PlayerOnOnActiveChanged(player);
    if (player->IsCurrent()) Init();
}

void UIMainInterface::Init() {
    expSlider->Init();
    if (auto camera = GameCamera::instance()) {
        camera->OnDragStart.Remove(this, &UIMainInterface::OnDragStart);
        camera->OnDragStart.Add(this, &UIMainInterface::OnDragStart);
    }
    SetCountOfNewInShop();
    ShowDaily();
}

Canvas* UIMainInterface::myCanvas() const {
    return GetObject()->GetComponentInParent<Canvas>();
}

void UIMainInterface::NeedShowMainUi(bool show) {
    hideAnimation->Play(show ? "showMain" : "hideMain");
}

void UIMainInterface::PlayerOnOnActiveChanged(Player* player) {
    SetCountOfNewInShop();
    goHomeButton->SetSprite(player->IsCurrent());
    // Friends name their towns themselves.
    renameCityButton->GetObject()->SetActive(player->IsCurrent());
}

void UIMainInterface::SetCountOfNewInShop() {
    Ref<ShopWindow> shop = ShopWindow::instance();
    int count = shop && Player::Active() == Player::Current() ? shop->GetCountOfNew() : 0;
    newItemsInShopCountText->text = std::to_string(count);
    newItemsInShopCountText->GetObject()->GetParent()->SetActive(count > 0);
}

void UIMainInterface::ShowCityName(const std::string& name) {
    cityNameText->text = name;
    cityNameText->GetObject()->GetParent()->SetActive(!name.empty());
}

// ---- Buttons ----

void UIMainInterface::OpenSettings() {
    UISettingsInterface::Show();
}

void UIMainInterface::OpenShop() {
    if (Player::Active() == Player::Current()) {
        ShopWindow::Show();
    } else {
        Players::ReturnHome();
    }
}

Routine UIMainInterface::WatchFreeCrystal() {
    while (true) {
        freeCrystallButton->GetObject()->SetActive(AdsZelmik::RewardVideoReady(freeGems));
        co_await Seconds(0.5);
    }
}

void UIMainInterface::FreeCrystal() {
    if (!AdsZelmik::RewardVideoReady(freeGems)) return;
    AdsZelmik::ShowRewardVideo(
        [place = Ref(freeCrystallButton->GetObject())](bool isWatched) {
            if (isWatched) Player::Current()->Items->AddItem(Item::GemId(), 3, place, StatisticTag::DROP);
        },
        freeGems.Value);
}

void UIMainInterface::BuyDiamonds() {
    UIBank::ShowPage(Item::GemId(), StatisticTag::DIRECT_FOLLOW);
}
void UIMainInterface::BuyCoins() {
    UIBank::ShowPage(Item::CoinID(), StatisticTag::DIRECT_FOLLOW);
}
void UIMainInterface::ShowFbQuest() {
    GUIManager::OpenWindow<UISuperFriendly>();
}

void UIMainInterface::ShowHouseButton(bool show) {
    inStorageButton->GetObject()->SetActive(show);
}
void UIMainInterface::RefreshOfferButton(bool enabled) {
    SpecialOfferButton->GetObject()->SetActive(enabled);
}
void UIMainInterface::UpdateOfferTime(std::int64_t time) {
    specialOfferTime->text = Clocks::SecToTimeWithoutLetters(float(time));
}

// ---- What is offered, and when ----

void UIMainInterface::ItemUpdate(int id, int count, StatisticTag) {
    const ItemDatabase& items = *ItemDatabase::instance();
    if (count >= 0) {
        if (!_isLevelShow) ShowVote();
    } else if (id != items.basicCurrencyId() && id != items.expId()) {
        // Those two change with what flies from their counters, or with the level.
        if (auto hud = HUD::instance()) hud->Refresh(id);
    }
}

void UIMainInterface::ShowDaily() {
    if (Player::Current()->level() <= dailyLevel) return;
    auto chest = Player::Current()->Entities->GetEntity<EntityDaily>();
    if (!chest || chest->IsForcedHidden()) return;
    if (chest->IsCollected()) {
        GUIManager::CallInQueue([] { ShowVote(); });
    } else if (chest->IsEnabled()) {
        CallWhenQuiet(
            [chest] {
                if (chest && !chest->IsCollected()) GUIManager::OpenWindow<UIDailyBonus>();
            },
            2);
    }
}

void UIMainInterface::ShowVote() {
    UIMainInterface* self = MainInterface;
    if (!self || self->_isVote) return;
    Player* player = Player::Current();
    if (!self->_isLevelShow) {
        if (player->level() < self->voteLevel || player->Items->Experience()->Count < self->voteStartExp)
            return;
        self->_isLevelShow = true;
    }
    if (std::ranges::any_of(self->_restockVoteHours, [player](int hour) {
            return player->IsTimeReachedOffline(hour) || player->IsTimeReachedNow(hour);
        })) {
        self->_voteShown = false;
    }
    if (!self->_voteShown) self->ShowVoteInterface();
    self->_voteShown = true;
}

void UIMainInterface::ShowVoteInterface() {
    if (wait) return;
    Extensions::CallTimeout(
        this,
        [] { GUIManager::CallInQueue([] { UIVoteInterface::Show([] { MainInterface->_isVote = true; }); }); },
        5);
}

bool UIMainInterface::LvlUpWindowCompleted() {
    return Player::Current()->Items->levelRewards.empty();
}

void UIMainInterface::OpenLevelUpWindow() {
    CallWhenQuiet(
        [] {
            // The window before this one may have told of this level too.
            if (!LvlUpWindowCompleted()) GUIManager::OpenWindow<UILevelUpInterface>();
            // Whoever forbids the window doesn't keep the reward.
            if (!GUIManager::IsWindowOpened<UILevelUpInterface>()) PlayerExperience::TakeReward();
        },
        0);
}

void UIMainInterface::CallWhenQuiet(Action action, float waitTime) {
    auto call = [this, action] {
        // A quest that has waited for the same may be speaking now.
        UITutorialInterface::IsOpen() ? CallWhenQuiet(action, 0) : action();
    };
    WaitCloseWindows([call] { GUIManager::CallInQueue(call); }, waitTime);
}

RoutineHandle UIMainInterface::WaitCloseWindows(Action action, float waitTime) {
    return StartRoutine(this, WaitCloseAllWindows(std::move(action), waitTime));
}

Routine UIMainInterface::WaitCloseAllWindows(Action action, float waitTime) {
    wait = true;
    if (waitTime > 0) co_await Seconds(waitTime);
    while (GUIManager::AnyWindowsOpened(true, false) || UITutorialInterface::IsOpen() ||
           GameCamera::IsRestricted(GameCamera::Restrictions::Clicks)) {
        co_await NextFrame();
    }
    wait = false;
    action();
}

JsonObject UIMainInterface::Serialize(Player*) const {
    return {{"v", _isVote}, {"l", _isLevelShow}, {"vs", _voteShown}};
}

void UIMainInterface::Deserialize(Player* player, const JsonObject& data) {
    // A friend's ratings are his own.
    if (!player->IsCurrent()) return;
    auto read = [&data](const char* key) { return Extensions::Cast<bool>(data.Item(key)); };
    _isVote = read("v");
    _isLevelShow = read("l");
    _voteShown = read("vs");
}

// ---- Buildings on their way to the storage ----

void UIMainInterface::OnDragStart(SceneObject* object) {
    if (!object || object == draggedObject) return;
    auto view = object->GetComponent<EntityView>();
    if (!view || !view->Entity) return;
    // A site shows another entity than its own.
    const EntityData* row = view->Entity->EntityDataActual();
    bool isStorable =
        row->Category() != EntityCategory::Road && !dynamic_cast<EntityBuilder*>(view->Entity.Get());
    draggedObject = isStorable ? object : nullptr;
    auto onMap = object->GetComponent<MapObject>();
    ShowHouseButton(draggedObject && onMap && onMap->Storeable());
}

void UIMainInterface::OnMoveEnd(MapObject*) {
    ShowHouseButton(false);
    draggedObject = nullptr;
}

Routine UIMainInterface::ResetObject(bool setStartPos) {
    co_await NextFrame();
    Ref<SceneObject> object = std::exchange(draggedObject, nullptr);
    // The map knows where it stood, and how it was turned.
    if (setStartPos && object) Map::instance()->DragCancel(true);
}
