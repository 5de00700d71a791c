#pragma once

#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class EntityBase;
class Label;

// Asks whether a building that was dragged to the storage button goes into the storage.
class UIMoveBuildingsInStorage : public WindowBase {
public:
    static constexpr const char* tag = "instorage_text";

    Ref<Button> okButton;
    Ref<Button> noButton;
    Ref<Label> question;

    void Fields(FieldVisitor& fields) override;
    static void Show(EntityBase* entity);
    virtual void Init(EntityBase* entity);
    virtual void OkButtonClick(EntityBase* entity);

protected:
    void OnOpen() override;
    void OnClose() override;
};
