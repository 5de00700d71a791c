#pragma once

#include <functional>

#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Items/Item.h"

class Button;
class GUIList;
class Label;

// What a boat needs before it can be repaired, and the button that does it.
class UIRepairBoatInterface : public WindowBase {
public:
    using Action = std::function<void()>;

    Ref<Button> closeButton;
    Ref<Button> upgradeButton;
    Ref<GUIList> needsPrefab;
    Ref<Label> questionText;
    Ref<Label> titleText;

    // The texts are given by their names.
    static void Show(const ItemList& items, Action onUpgrade, const std::string& title = "repair_boat_title",
                     const std::string& question = "repair_boat_question");

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Set(const ItemList& items, Action upgrade, const std::string& title, const std::string& question);
    virtual void Upgrade() { Close(); }

protected:
    void OnClose() override;

private:
    void Confirm();

    ItemList needs;
    Action onUpgrade;
};
