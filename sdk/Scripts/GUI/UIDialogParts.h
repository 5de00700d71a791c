#pragma once

#include "sdk/Scripts/GUI/UIDialog.h"

class GUIList;
class Image;
class InputField;
class UIValueSlider;

// A part of the dialog. It is used again for other dialogs, so each Init sets everything.
class UIDialogPart : public Component {
public:
    virtual void Init(UIDialog& owner, const UIDialog::Data& data) = 0;
};

class UIDialogText : public UIDialogPart {
public:
    Ref<Label> Text;
    void Fields(FieldVisitor& fields) override;
    void Init(UIDialog& owner, const UIDialog::Data& data) override;
};

class UIDialogItems : public UIDialogPart {
public:
    Ref<Label> Message;
    Ref<GUIList> Items;
    void Fields(FieldVisitor& fields) override;
    void Init(UIDialog& owner, const UIDialog::Data& data) override;
};

class UIDialogInput : public UIDialogPart {
public:
    Ref<InputField> inputField;
    Ref<Label> backgroundText;
    void Fields(FieldVisitor& fields) override;
    void Init(UIDialog& owner, const UIDialog::Data& data) override;
    void OnDisabled() override;
    std::string InputData() const;
};

class UIDialogProgressbar : public UIDialogPart {
public:
    Ref<UIValueSlider> Slider;
    Ref<Button> SpeedUpButton;
    Ref<Label> SpeedUpPrice;
    void Fields(FieldVisitor& fields) override;
    void Init(UIDialog& owner, const UIDialog::Data& data) override;
    void OnDisabled() override;

private:
    void Tick();
    int Remaining() const;
    // None when no timer runs.
    std::shared_ptr<UIDialog::Data> currentTimer;
};

class UIDialogButton : public UIDialogPart {
public:
    Ref<::Button> Button;
    Ref<Label> Text;
    Ref<SceneObject> ItemPanel;
    Ref<Image> ItemIcon;
    Ref<Label> ItemCount;
    void Fields(FieldVisitor& fields) override;
    void Init(UIDialog& owner, const UIDialog::Data& data) override;
};

// Offers an item for a video. Nothing shows while no video is ready.
class UIDialogVideo : public UIDialogPart {
public:
    Ref<Image> Icon;
    Ref<Label> CountText;
    Ref<Button> WatchButton;
    Ref<SceneObject> Panel;
    void Fields(FieldVisitor& fields) override;
    void Init(UIDialog& owner, const UIDialog::Data& data) override;
};
