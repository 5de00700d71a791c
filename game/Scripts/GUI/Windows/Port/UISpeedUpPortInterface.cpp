#include "game/Scripts/GUI/Windows/Port/UISpeedUpPortInterface.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "game/Scripts/GUI/ItemPrefab.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

void UISpeedUpPortInterface::Show(FlyingShip*) {
    if (auto* window = GUIManager::GetWindow<UISpeedUpPortInterface>()) window->Init();
}

void UISpeedUpPortInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("extendButton", extendButton)("nextOrders", nextOrders);
    fields("localeKey", localeKey);
}

void UISpeedUpPortInterface::OnWake() {
    WindowBase::OnWake();
    closeButton->onClick.Add(this, &UISpeedUpPortInterface::CloseWindow);
    extendButton->onClick.Add(this, &UISpeedUpPortInterface::SpeedUp);
}

void UISpeedUpPortInterface::Init() {
    port = Player::Current()->Entities->GetEntity<EntityPort>();
    if (!port) return;
    if (port->NextArriveTime() > 0 && !port->IsAvailible()) return SoaringText::Say(std::string(localeKey));
    if (Open()) SetNextOrder();
}

void UISpeedUpPortInterface::SetNextOrder() {
    std::vector<int> asked;
    for (const SharedRequest& request : port->requests) {
        if (!request || request->IsUnfilled() || Extensions::Contains(asked, request->Item->id())) continue;
        asked.push_back(request->Item->id());
    }
    nextOrders->Clear();
    for (std::size_t i = 0; i < asked.size(); ++i) nextOrders->Cell<ItemPrefab>(int(i))->Init(asked[i]);
}
