#pragma once

#include <string>

#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class EntityBuilder;
class EntityData;
class Image;
class Label;
class MapObject;

// The buttons that end the purchase or the move of a building. They are away while a finger holds it, and
// come where they don't lie over it.
class UIConfirmBuyEntity : public WindowBase {
public:
    Ref<Image> priceImage;
    Ref<Label> priceText;
    Ref<Button> revert;
    Ref<Button> ok;
    Ref<Button> no;
    Ref<Button> toStorage;
    Ref<Button> sale;
    Ref<SceneObject> pricePanel;
    Ref<Button> EditModeButton;
    Ref<Label> confirmText;
    std::string confirmTag = "confirm_move";

    static Ref<UIConfirmBuyEntity> instance() { return current; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    // Puts a site of the type under the finger. Buildings out of storage cost nothing.
    void StartBuy(const EntityData* entity, bool takeMoney);
    // Of one that the player holds.
    void ShowPrice(EntityBuilder* site);
    Routine BuyNext(const EntityData* entity, bool takeMoney);
    void EndBuy() { currentEntity = nullptr; }
    using WindowBase::Open;
    // While a building is being moved.
    bool Open(EntityBase* entity) override;
    void EditModeOn();
    void EditModeOff();
    // A long building fits elsewhere now.
    void OnTurned();

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void Accept();
    void Cancel();
    void ToStorage();
    void Sale();
    void ShowFreeGround();
    static void HideGround();
    void OnDragStart(SceneObject*);
    void OnDragEnd(MapObject*) { ShowButtons(); }
    // Not those that a lesson forbids, and not over the building.
    void ShowButtons();
    void OnDragFinalize(MapObject*) { Close(); }

    inline static Instance<UIConfirmBuyEntity> current;
    Ref<EntityBase> currentEntity;
};
