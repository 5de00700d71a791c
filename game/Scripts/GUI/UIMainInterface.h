#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Items/Enumerations.h"
#include "sdk/Scripts/Tools/JsonObject.h"

class Button;
class Canvas;
class ClipPlayer;
class Label;
class MagicButtonAnim;
class MapObject;
class Player;
class SceneObject;
class UIItemCountSlider;

// The buttons and numbers that stay on the screen over the town. It also says when the daily chest, the
// level-up window and the question for a rating are offered.
class UIMainInterface : public Component {
public:
    using Action = std::function<void()>;

    inline static Instance<UIMainInterface> MainInterface;

    Ref<UIItemCountSlider> expSlider;
    Ref<Button> settingsButton;
    Ref<Button> shopButton;
    Ref<Button> freeCrystallButton;
    Ref<Button> inStorageButton;
    Ref<Button> addCrystalButton;
    Ref<Button> addCoinButton;
    Ref<Button> renameCityButton;
    Ref<Button> SpecialOfferButton;
    Ref<Label> newItemsInShopCountText;
    Ref<Label> cityNameText;
    // How long the special offer holds.
    Ref<Label> specialOfferTime;
    Ref<MagicButtonAnim> goHomeButton;
    // With the clips "showMain" and "hideMain".
    Ref<ClipPlayer> hideAnimation;
    // The player is asked for a rating from this level on, with so much experience there.
    int voteLevel = 6;
    int voteStartExp = 20;
    // The daily chest is only offered above this level.
    int dailyLevel = 4;
    // Hours of the day after which the player is asked again.
    std::vector<int> _restockVoteHours;

    // The building that is being moved.
    Ref<SceneObject> draggedObject;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;

    Canvas* myCanvas() const;
    void ShowFbQuest();
    void ShowHouseButton(bool show);
    void RefreshOfferButton(bool enabled);
    void UpdateOfferTime(std::int64_t time);
    void SetCountOfNewInShop();
    // The town's; a town without one shows no plate for it.
    void ShowCityName(const std::string& name);

    void ShowDaily();
    static void ShowVote();
    void ShowVoteInterface();
    // When no window, lesson or restriction is in the way any more, and so many seconds have passed.
    RoutineHandle WaitCloseWindows(Action action, float waitTime);

    // Ends the move. The object may return to where it stood.
    Routine ResetObject(bool setStartPos);

    // Whether the player has heard of all his levels, and has their rewards.
    static bool LvlUpWindowCompleted();

private:
    void Init();
    void OnLoad(Player* player, bool firstLoad);
    void PlayerOnOnActiveChanged(Player* player);
    void NeedShowMainUi(bool show);
    void ItemUpdate(int id, int count, StatisticTag tag);
    void OnDragStart(SceneObject* object);
    void OnMoveEnd(MapObject* object);
    Routine WaitCloseAllWindows(Action action, float waitTime);
    // The same, and in turn with the other windows that wait.
    void CallWhenQuiet(Action action, float waitTime);
    JsonObject Serialize(Player* player) const;
    void Deserialize(Player* player, const JsonObject& data);

    void OpenSettings();
    void OpenShop();
    void OpenLevelUpWindow();
    // Offered only while there is a video to watch for them.
    Routine WatchFreeCrystal();
    void FreeCrystal();
    void BuyDiamonds();
    void BuyCoins();

    // The player has rated the game.
    bool _isVote = false;
    // The player has been far enough to be asked for a rating.
    bool _isLevelShow = false;
    // The player has been asked since the last of the hours for it.
    bool _voteShown = false;
    // Something waits for windows to close.
    bool wait = false;
};
