#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Tools/JsonObject.h"

class Button;
class ClickableItemPrefab;
class Image;
class Label;
class Player;
class Sprite;
class TaskData;
class TurningBody;
class UILocale;
class UIRouletteSector;

// A wheel of prizes. One spin a day is free. What comes to rest under the pointer waits for the player until
// the day ends.
class UIRoulette : public WindowBase {
public:
    // The names are parts of the button's texts.
    enum class RouletteState { roll, rolling, getprize };

    // The wheel has come to rest.
    inline static Static<Event<>> OnRolled;
    // While the game runs on: another day has begun, and with it a free spin.
    inline static Static<Event<>> OnNewDay;
    inline static Static<bool> rolling;

    std::vector<Ref<UIRouletteSector>> sectors;
    Ref<TurningBody> rouletteBody;
    Ref<SceneObject> rouletteDetector;
    // The lights around the wheel are copies of this one, and take these pictures in turn.
    Ref<Image> pointImage;
    std::vector<const Sprite*> pointSprites;
    Ref<Button> rollButton;
    Ref<UILocale> rollLocale;
    Ref<Button> closeButton;
    // Of a spin that isn't free.
    SharedItem Price;
    Ref<ClickableItemPrefab> priceItem;
    const TaskData* rewardGenerator = nullptr;
    Ref<Image> rewardIcon;
    Ref<Label> rewardCount;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    std::function<void()> WayBack() override;

    // The next spin costs nothing.
    static bool isFree() { return !isSpinUsed; }
    RouletteState State() const;
    const ItemList& Prizes() const { return currentPrizes; }
    const SharedItem& Reward() const { return currentReward; }

    // Spins the wheel, or takes what it gave.
    void DoRoll();
    // The prize and the price change hands together or not at all.
    bool TakeReward();
    void StopRolling();
    // As if it had come to rest there.
    void SetRollAngle(int sector);
    int GetCurrentSector() const;

protected:
    bool TryClose() override { return !rolling; }
    void OnOpen() override;
    void OnClose() override;

private:
    JsonObject OnSerialize(Player* player);
    void OnDeserialize(Player* player, const JsonObject& data);

    // New ones in the place of those that are missing, or of all.
    void ChoosePrizes(bool doReset);
    void BeginDay();
    void RefreshPrizes();
    void RefreshPrice();
    void RefreshReward();
    void RefreshButton();
    bool SeeCurrentSector();
    // Seen from the wheel's centre, when it isn't turned: where a sector begins.
    float SectorAngle(std::size_t sector) const;
    float PointerAngle() const;

    void CreateLights();
    Routine Blink();
    Routine Settle();
    Routine Roll();

    ItemList currentPrizes;
    SharedItem currentReward;
    // Today's free one.
    inline static Static<bool> isSpinUsed;
    int currentSector = -1;
    float sectorSize = 0;
    std::vector<Ref<Image>> pointImages;
    RoutineHandle animationRoutine;
    RoutineHandle initRoutine;
    RoutineHandle rollRoutine;
};
template <>
inline constexpr auto enumMembers<UIRoulette::RouletteState> =
    Members<UIRoulette::RouletteState>({{"roll", 0}, {"rolling", 1}, {"getprize", 2}});
