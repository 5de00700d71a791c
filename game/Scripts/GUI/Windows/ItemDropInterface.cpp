#include "game/Scripts/GUI/Windows/ItemDropInterface.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "game/Scripts/GUI/DropContainer.h"
#include "game/Scripts/GUI/HUD.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GUIVignette.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void ItemDropInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("itemImage", itemImage)("time", time);
}

void ItemDropInterface::OnWake() {
    WindowBase::OnWake();
    current.TakeLatest(this);
}

void ItemDropInterface::Show(int id, int count, bool isNew) {
    bool isWaiting = std::ranges::any_of(queue, [id](const SharedItem& item) { return item->id() == id; });
    if (isNew && !isWaiting) queue.push_back(Item::Make(id, count));
    if (Payment::DidPaid()) {
        // Nothing flies, but the counters show what there is.
        for (const SharedItem& item : std::exchange(queue, {})) HUD::instance()->Refresh(item->id());
        return;
    }
    GUIManager::OpenWindowQueued<ItemDropInterface>();
}

void ItemDropInterface::OnOpen() {
    WindowBase::OnOpen();
    const ItemData* item = queue.front()->Data();
    itemImage->sprite = item ? item->icon : nullptr;
    GUIVignette::Show(5);
    if (GameCamera::instance()) GameCamera::instance()->preClick.Add(this, &ItemDropInterface::OnMapPressed);
    Extensions::CallTimeout(
        this, [this] { Close(); }, time);
}

void ItemDropInterface::OnClose() {
    GUIVignette::Hide(5);
    StopRoutines(this);
    if (GameCamera::instance())
        GameCamera::instance()->preClick.Remove(this, &ItemDropInterface::OnMapPressed);
    Announce();
    WindowBase::OnClose();
}

void ItemDropInterface::Announce() {
    if (queue.empty()) return;
    int id = queue.front()->id();
    if (auto hud = HUD::instance()) {
        // From the middle of the screen.
        Vector3 origin = DropContainer::GetCameraPoint(GetObject());
        hud->SetupResourceParticles(id, origin, queue.front()->Count,
                                    Player::Current()->Items->ItemCount(id));
    }
    queue.erase(queue.begin());
    if (!queue.empty()) Show(queue.front()->id(), queue.front()->Count, false);
}
