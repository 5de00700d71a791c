#pragma once

#include <memory>
#include <string>

#include "engine/base/Enumeration.h"
#include "engine/base/Vector3.h"
#include "sdk/Scripts/Items/Enumerations.h"
#include "sdk/Scripts/Localization/StringLocale.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefab.h"

class EntityBuilder;
class EntityData;
class MapObject;
class PooledScrollPanelItem;
struct ShopItemPath;

// Leads the player through the purchase of a building, wherever he goes: into the shop, to its tab and its
// cell, and to the place where it shall stand.
class TutorialPrefabBuyItem : public TutorialPrefab {
public:
    enum class OpenType { Off, CategorySelect, OpenShop };

    // The building was let go where it can't stand. With the group's name.
    inline static Static<Event<std::string>> TutorialPurchaseActionFail;

    const EntityData* Entity = nullptr;
    // What was bought becomes the only target.
    bool AutoTarget = true;
    // How many the town shall have; up to 0, so many more than there are.
    int DesiredCount = -1;
    // It is over when the building can't be bought.
    bool QuitIsUnbuyable = false;
    // A pale building shows where it shall stand.
    bool UsePreferedPosition = false;
    Vector3 PreferedPosition;
    StringLocale TextClickShop;
    StringLocale TextSelectCategory;
    StringLocale TextSelectSubcategory;
    StringLocale TextBuyObject;
    StringLocale TextConfirmBought;
    Ref<SceneObject> SpeakerObject;
    // While the shop is closed nothing is forbidden.
    bool UnblockOpenPart = false;
    bool AutoCloseShop = true;
    OpenType AutoOpen = OpenType::Off;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override;

protected:
    void OnBegin() override;
    void OnEnd() override;
    StateRes OnStageChangedLast() override;

private:
    enum class State { WaitForAvailable, Shopping, Placing, End };

    int CountBought() const;
    bool IsAvailable() const;
    bool CanBuy() const;

    // ---- What it hears ----
    void Listen();
    void StopListening();
    void ListenToCells(bool isListening);
    void NotAllowed(bool& isAllowed, bool isFailed);
    void OnMissplaced(bool& isAllowed, bool isFailed);
    void OnPlaced(EntityBuilder* site);
    void OnBought(EntityBuilder* site, bool isBought);
    void OnBuilt(EntityBase* entity, bool isBought);
    void OnShopOpen();
    void UpdateStageIfNotBuying();
    void OnDragFinalize(MapObject*);
    void CheckAvailable(int item, int change, StatisticTag tag);
    // The building's cell has come into sight.
    void OnTargetShown(PooledScrollPanelItem* cell);
    void OnTargetHidden(PooledScrollPanelItem* cell) { OnTargetShown(cell); }

    // ---- What it shows ----
    void UpdateStage();
    // An arrow at the widget, which is all that can be touched.
    void Point(SceneObject* widget, const Vector3& side, float rotation, const StringLocale& text,
               UITutorialInterface::TutorialPosition position);
    void ShowItem();
    void ShowPlacing();
    // Where the hand leads: a building that the new one belongs to, or the marked place.
    SceneObject* Goal() const;
    void UpdatePreferedPosition(const EntityBuilder* site);
    void ShowPosition(bool isVisible);
    void Finisher(EntityBase* entity, bool isBought);
    void MoveToPreferedPosition(EntityBase* entity);

    State state = State::WaitForAvailable;
    std::shared_ptr<const ShopItemPath> path;
    Ref<EntityBuilder> builder;
    int desiredCountTemp = 0;
    // The marked place; none without one.
    Ref<SceneObject> preferedPositionTrans;
};
template <>
inline constexpr auto enumMembers<TutorialPrefabBuyItem::OpenType> =
    Members<TutorialPrefabBuyItem::OpenType>({{"Off", 0}, {"CategorySelect", 1}, {"OpenShop", 2}});
