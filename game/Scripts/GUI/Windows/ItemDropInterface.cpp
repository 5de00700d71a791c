#include "game/Scripts/GUI/Windows/ItemDropInterface.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/DropContainer.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void ItemDropInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("itemImage", itemImage)("time", time);
}

void ItemDropInterface::OnWake() {
    WindowBase::OnWake();
    current.TakeLatest(this);
}

void ItemDropInterface::Show(int id, int count, bool isNew) {
    if (Payment::DidPaid()) {
        queue.clear();
        return;
    }
    bool isWaiting = std::ranges::any_of(queue, [id](const SharedItem& item) { return item->id() == id; });
    if (isNew && !isWaiting) queue.push_back(Item::Make(id, count));
    GUIManager::Instance()->OpenWindowQueued<ItemDropInterface>();
}

void ItemDropInterface::OnOpen() {
    WindowBase::OnOpen();
    const ItemData* item = queue.front()->Data();
    itemImage->sprite = item ? item->icon : nullptr;
    if (GameCamera::instance()) GameCamera::instance()->preClick.Add(this, &ItemDropInterface::OnMapPressed);
    Extensions::CallTimeout(
        this, [this] { Close(); }, time);
}

void ItemDropInterface::OnClose() {
    StopRoutines(this);
    if (GameCamera::instance())
        GameCamera::instance()->preClick.Remove(this, &ItemDropInterface::OnMapPressed);
    Announce();
    WindowBase::OnClose();
}

void ItemDropInterface::Announce() {
    if (queue.empty()) return;
    DropContainer::Instance()->Drop(queue.front()->id(), queue.front()->Count, itemImage->GetObject());
    queue.erase(queue.begin());
    if (!queue.empty()) Show(queue.front()->id(), queue.front()->Count, false);
}
