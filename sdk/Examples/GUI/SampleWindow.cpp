#include "sdk/Examples/GUI/SampleWindow.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/interface/Button.h"

void SampleWindow::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("someButton", someButton);
}

void SampleWindow::OnWake() {
    WindowBase::OnWake();
    closeButton->onClick.Add(this, &SampleWindow::CloseAll);
    someButton->onClick.Add(this, &SampleWindow::ButtonClick);
}

void SampleWindow::ButtonClick() {
    Log::Info("Button click!");
}
