#include "game/Scripts/GUI/Windows/Roulette/UIRoulette.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Enumeration.h"
#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Maths.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/device/Audio.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "engine/world/TurningBody.h"
#include "game/Scripts/GUI/Cells/ClickableItemPrefab.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Roulette/LookDown.h"
#include "game/Scripts/GUI/Windows/Roulette/UIRouletteSector.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Localization/UILocale.h"
#include "sdk/Scripts/Quests/QuestInfo.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"

namespace {

// In degrees from 0 to 360.
float GetAngle(const Vector2& direction) {
    float angle = std::atan2(direction.y, direction.x) * Maths::DegreesPerRadian;
    return angle < 0 ? angle + 360 : angle;
}

}  // namespace

void UIRoulette::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("sectors", sectors)("rouletteBody", rouletteBody)("rouletteDetector", rouletteDetector);
    fields("pointImage", pointImage)("pointSprites", pointSprites)("rollButton", rollButton);
    fields("rollLocale", rollLocale)("closeButton", closeButton)("Price", Price)("priceItem", priceItem);
    fields("rewardGenerator", rewardGenerator)("rewardIcon", rewardIcon)("rewardCount", rewardCount);
}

void UIRoulette::OnWake() {
    WindowBase::OnWake();
    closeButton->onClick.Add(this, [this] { Close(); });
    rollButton->onClick.Add(this, &UIRoulette::DoRoll);
    sectorSize = 360 / float(sectors.size());
    CreateLights();
    PlayerData::SerializationSubscribe<JsonObject>("rlt", this, &UIRoulette::OnSerialize,
                                                   &UIRoulette::OnDeserialize);
}

// A prize that found no room still waits.
std::function<void()> UIRoulette::WayBack() {
    return [] { GUIManager::OpenWindow<UIRoulette>(); };
}

void UIRoulette::OnOpen() {
    WindowBase::OnOpen();
    rolling = false;
    if (currentPrizes.empty()) ChoosePrizes(true);
    RefreshPrizes();
    RefreshPrice();
    int shown = Random::Range(0, int(sectors.size()));
    if (currentReward) {
        auto won = std::ranges::find_if(currentPrizes, [this](const SharedItem& prize) {
            return Item::IsIdentical(*prize, *currentReward);
        });
        shown = int(won - currentPrizes.begin());
    }
    SetRollAngle(shown);
    // The same sector may hold another prize than the last time.
    RefreshReward();
    animationRoutine = StartRoutine(this, Blink());
}

void UIRoulette::OnClose() {
    for (RoutineHandle* routine : {&animationRoutine, &initRoutine, &rollRoutine}) routine->Stop();
    rouletteBody->angularVelocity = 0;
    rouletteBody->useMotor = false;
    rolling = false;
    WindowBase::OnClose();
}

UIRoulette::RouletteState UIRoulette::State() const {
    if (currentReward) return RouletteState::getprize;
    return rolling ? RouletteState::rolling : RouletteState::roll;
}

// ---- Lights ----

void UIRoulette::CreateLights() {
    float radius = pointImage->GetComponent<RectangleNode>()->OwnPosition().Length();
    for (int place = 32; place > 0; --place) {
        // Behind these the sectors meet.
        if (place % 4 == 0) continue;
        SceneObject* light = pointImage->GetObject();
        if (!pointImages.empty()) light = light->Copy();
        light->SetParent(rouletteBody->GetObject(), Keep::Local);
        float angle = float(place) * std::numbers::pi_v<float> / 16;
        light->GetComponent<RectangleNode>()->SetOwnPosition(
            {radius * std::sin(angle), radius * std::cos(angle)});
        pointImages.emplace_back(light->GetComponent<Image>());
    }
}

Routine UIRoulette::Blink() {
    for (std::size_t step = 0;; step = (step + 1) % 4) {
        for (std::size_t i = 0; i < pointImages.size(); ++i) {
            pointImages[i]->sprite = pointSprites[(i + step) % pointSprites.size()];
        }
        co_await Seconds(0.25);
    }
}

// ---- The wheel ----

float UIRoulette::SectorAngle(std::size_t sector) const {
    return GetAngle(sectors[sector]->GetComponent<RectangleNode>()->LocalPlace());
}

float UIRoulette::PointerAngle() const {
    return GetAngle(rouletteDetector->GetComponent<RectangleNode>()->LocalPlace() -
                    rouletteBody->GetComponent<RectangleNode>()->LocalPlace());
}

int UIRoulette::GetCurrentSector() const {
    float beyond = std::fmod(SectorAngle(0) + rouletteBody->Rotation() + 720, 360.0f) - PointerAngle();
    int sector = RoundEven((sectorSize / 2 + beyond) / sectorSize);
    int count = int(sectors.size());
    return (sector + count) % count;
}

void UIRoulette::SetRollAngle(int sector) {
    rouletteBody->SetRotation(PointerAngle() - sectorSize / 2 - SectorAngle(std::size_t(sector)));
    initRoutine.Stop();
    initRoutine = StartRoutine(this, Settle());
}

// True when another one has come under the pointer.
bool UIRoulette::SeeCurrentSector() {
    int sector = GetCurrentSector();
    if (sector == currentSector) return false;
    currentSector = sector;
    sectors[std::size_t(sector)]->Select();
    return true;
}

Routine UIRoulette::Settle() {
    for (float time = 0; time < 1; time += Frame::physicsStep) {
        if (SeeCurrentSector()) RefreshReward();
        for (const Ref<UIRouletteSector>& sector : sectors) LookDown::Apply(sector->icon->GetObject());
        co_await NextPhysicsStep();
    }
}

Routine UIRoulette::Roll() {
    rolling = true;
    rouletteBody->motorSpeed = Random::Range(600.0f, 1300.0f);
    rouletteBody->useMotor = true;
    float driven = 1;
    while (true) {
        co_await NextPhysicsStep();
        if (!rolling) co_return;
        float speed = std::abs(rouletteBody->angularVelocity);
        if (SeeCurrentSector()) {
            Audio::Play("RouletteTick", {.pitch = std::clamp((speed + 400) / 1000, 0.9f, 1.3f)});
            RefreshReward();
        }
        if (driven > 0) {
            driven -= Frame::physicsStep;
            if (driven <= 0) rouletteBody->useMotor = false;
            continue;
        }
        if (speed < 5) rouletteBody->angularVelocity *= 0.9f;
        if (speed <= 0.05f) co_return StopRolling();
    }
}

void UIRoulette::StopRolling() {
    rolling = false;
    rouletteBody->angularVelocity = 0;
    SeeCurrentSector();
    RefreshReward();
    currentReward = currentPrizes[std::size_t(currentSector)];
    RefreshButton();
    OnRolled();
}

void UIRoulette::DoRoll() {
    if (rolling) return;
    if (currentReward) {
        TakeReward();
        return Close();
    }
    if (!isFree() && !Player::Current()->Items->CanRemoveItem(Price)) {
        auto again = [] {
            if (auto* window = GUIManager::OpenWindow<UIRoulette>()) window->DoRoll();
        };
        Payment::PurchaseShortage({Price}, StatisticTag::PROMO, again, {}, GetObject());
        return Close();
    }
    rollRoutine = StartRoutine(this, Roll());
    RefreshButton();
    RefreshPrice();
}

bool UIRoulette::TakeReward() {
    if (!currentReward) return false;
    PlayerItems& items = *Player::Current()->Items;
    if (!isFree() && !items.CanRemoveItem(Price)) {
        currentReward = nullptr;
        Close();
        SoaringText::Say(Language::Get("wheel_unpaid"));
        return false;
    }
    // Forgotten first, so that whoever hears of the prize can't take it again.
    SharedItem prize = std::exchange(currentReward, nullptr);
    if (!items.AddItem(prize, GetObject(), StatisticTag::PROMO, ProcessMethod::Reject, DisplayType::Popup)) {
        currentReward = prize;
        return false;
    }
    if (!isFree()) items.RemoveItem(Price, GetObject(), StatisticTag::PROMO);
    Audio::Play("RouletteTakeReward");
    isSpinUsed = true;
    ChoosePrizes(true);
    RefreshPrice();
    return true;
}

// ---- Prizes ----

void UIRoulette::ChoosePrizes(bool doReset) {
    if (doReset) {
        currentPrizes.clear();
        currentReward = nullptr;
    }
    currentPrizes.resize(sectors.size());
    ItemList pool;
    for (SharedItem& prize : currentPrizes) {
        if (prize && prize->Data()) continue;
        if (pool.empty() && rewardGenerator) {
            if (SharedQuest order = rewardGenerator->Generate()) {
                for (const SharedTask& task : order->tasks) pool.push_back(task->Item());
            }
        }
        if (pool.empty()) {
            Log::Error("Empty tasks generated for " + (rewardGenerator ? rewardGenerator->name : "null"));
            pool.push_back(Item::Coins(100));
        }
        prize = Extensions::TakeRandom(pool);
    }
}

void UIRoulette::BeginDay() {
    ChoosePrizes(true);
    isSpinUsed = false;
    OnNewDay();
    if (!IsOpened()) return;
    RefreshPrizes();
    RefreshPrice();
    RefreshReward();
}

void UIRoulette::RefreshPrizes() {
    for (std::size_t i = 0; i < sectors.size(); ++i) sectors[i]->Init(currentPrizes[i]);
    RefreshButton();
}

void UIRoulette::RefreshReward() {
    const SharedItem& prize = UIRouletteSector::CurrentlySelected()->myItem;
    rewardIcon->sprite = prize->Data()->icon;
    rewardCount->text = "x" + std::to_string(prize->Count);
}

void UIRoulette::RefreshButton() {
    rollButton->GetObject()->SetActive(!rolling);
    rollLocale->SetLocaleTag("roulete_" + std::string(NameOf(State())));
}

void UIRoulette::RefreshPrice() {
    if (isFree()) return priceItem->Init(Price->Data(), Color::White(), Language::Get("free!"));
    int owned = Player::Current()->Items->ItemCount(Price->id());
    // What will be left for the next spin.
    if (State() != RouletteState::roll) owned = std::max(owned - Price->Count, 0);
    bool isEnough = owned >= Price->Count;
    std::string text = std::to_string(owned);
    if (Price->Count != 1) text += "/" + std::to_string(Price->Count);
    priceItem->Init(Price->Data(), isEnough ? GUIItem::GoodColor : GUIItem::BadColor, text);
}

// ---- What is kept ----

JsonObject UIRoulette::OnSerialize(Player* player) {
    if (player != Player::Current() || currentPrizes.empty()) return nullptr;
    if (player->IsDateChangedNow()) BeginDay();
    JsonArray prizes;
    for (const SharedItem& prize : currentPrizes) prizes.Add(prize->Serialize());
    JsonObject data{{"l", prizes}, {"free", isFree()}};
    if (currentReward) data.Set("r", currentReward->Serialize());
    return data;
}

void UIRoulette::OnDeserialize(Player* player, const JsonObject& data) {
    if (player != Player::Current()) return;
    currentPrizes.clear();
    currentReward = nullptr;
    isSpinUsed = false;
    if (!data || player->IsDateChanged) return;
    isSpinUsed = !Extensions::Cast<bool>(data.Item("free", true));
    for (const LooseValue& prize : Extensions::Cast<JsonArray>(data.Item("l"))) {
        currentPrizes.push_back(std::make_shared<Item>(Extensions::Cast<JsonObject>(prize)));
    }
    if (currentPrizes.empty()) return;
    ChoosePrizes(false);
    // It still waits when it lies on the wheel.
    if (!data.ContainsKey("r")) return;
    auto waiting = std::make_shared<Item>(Extensions::Cast<JsonObject>(data.Item("r")));
    if (std::ranges::any_of(currentPrizes,
                            [&](const SharedItem& prize) { return Item::IsIdentical(*prize, *waiting); }))
        currentReward = waiting;
}
