#include "game/Scripts/GUI/Windows/Customers/UIRequestWindow.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Pointer.h"
#include "game/Scripts/GUI/UIEventManager.h"

void UIRequestWindow::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("waitButton", waitButton)("mobParent", mobParent);
}

void UIRequestWindow::OnWake() {
    WindowBase::OnWake();
    waitButton->onClick.Add(this, [this] { Close(); });
}

void UIRequestWindow::OnOpen() {
    WindowBase::OnOpen();
    UIEventManager::onReciepeDragStart.Add(this, &UIRequestWindow::ReciepeDragStart);
    UIEventManager::onReciepeDragEnd.Add(this, &UIRequestWindow::ReciepeDragEnd);
}

void UIRequestWindow::OnClose() {
    UIEventManager::onReciepeDragStart.Remove(this, &UIRequestWindow::ReciepeDragStart);
    UIEventManager::onReciepeDragEnd.Remove(this, &UIRequestWindow::ReciepeDragEnd);
    mobParent->Show(nullptr);
    WindowBase::OnClose();
}

void UIRequestWindow::ReciepeDragStart(int) {
    startPosition = Pointer::Position();
}

void UIRequestWindow::ReciepeDragEnd(int, bool) {
    if (Pointer::Position() != startPosition) TrySell();
}
