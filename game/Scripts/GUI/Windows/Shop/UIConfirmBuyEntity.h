#pragma once

#include <string>

#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class EntityData;
class Image;
class Label;
class MapObject;

// Stands beside a building that is being bought or moved, and ends that.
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
    Routine BuyNext(const EntityData* entity, bool takeMoney);
    void EndBuy() { currentEntity = nullptr; }
    using WindowBase::Open;
    // While a building is being moved.
    bool Open(EntityBase* entity) override;
    void EditModeOn();
    void EditModeOff();

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void ShowPrice(const EntityData* entity);
    void Accept();
    void Cancel();
    void ToStorage();
    void Sale();
    void OnDragFinalize(MapObject*) { Close(); }

    inline static Instance<UIConfirmBuyEntity> current;
    Ref<EntityBase> currentEntity;
};
