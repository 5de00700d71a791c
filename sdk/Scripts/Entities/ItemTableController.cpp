#include "sdk/Scripts/Entities/ItemTableController.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"

void ItemTableController::ItemSprite::Fields(FieldVisitor& fields) {
    fields("Item", Item)("Sprite", Sprite);
}

void ItemTableController::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("icons", icons)("isClickable", isClickable)("disableAutoScale", disableAutoScale);
    fields("SplitDrop", SplitDrop)("UseGrowthAnimation", UseGrowthAnimation)("GrowthFrames", GrowthFrames);
    fields("CustomProductionSprite", CustomProductionSprite);
    fields("CustomProductonSprites", CustomProductonSprites);
    fields("Animation", Animation)("ActiveTimeout", ActiveTimeout);
}

// ---- Life ----

void ItemTableController::OnWake() {
    if (icons.empty()) {
        Log::Error("The item table of " + GetObject()->name + " lists no icons");
        return Destroy();
    }
    for (const Ref<TableItem>& icon : icons) icon->Owner = this;
    SetDisableAutoScale(disableAutoScale);
    SetIsClickable(isClickable);
    View = GetComponent<EntityView>();
    if (!View || !View->Entity) return Destroy();
    Data = View->Entity->GetData<ComponentJobQueueData>();
    if (Data) return;
    Log::Error("Item Table Error! Entity does not have ComponentJobQueueData. Object:" + GetObject()->name);
    Destroy();
}

void ItemTableController::Destroy() {
    for (const Ref<TableItem>& icon : icons) icon->Reset();
    ::Destroy(this);
}

void ItemTableController::OnEnabled() {
    if (!Data) return;
    Data->OnDropUpdate.Add(this, &ItemTableController::UpdateTable);
    if (ActiveTimeout > 0) {
        Data->OnTryClaim.Add(this, &ItemTableController::OnTryClaim);
        Data->OnDropClaimed.Add(this, &ItemTableController::OnClaimed);
    }
    if (UseGrowthAnimation) {
        Data->OnProduceBegin.Add(this, &ItemTableController::BeginGrowth);
        Data->OnProduceUpdate.Add(this, &ItemTableController::UpdateGrowth);
        Data->OnProduceFinish.Add(this, &ItemTableController::EndGrowth);
    }
    UpdateTable(Data);
}

void ItemTableController::OnDisabled() {
    AnimStop();
    if (!Data) return;
    Data->OnDropUpdate.RemoveAll(this);
    Data->OnTryClaim.RemoveAll(this);
    Data->OnDropClaimed.RemoveAll(this);
    Data->OnProduceBegin.RemoveAll(this);
    Data->OnProduceUpdate.RemoveAll(this);
    Data->OnProduceFinish.RemoveAll(this);
}

void ItemTableController::SetIsClickable(bool value) {
    isClickable = value;
    for (const Ref<TableItem>& icon : icons) icon->SetIsClickable(value);
}

void ItemTableController::SetDisableAutoScale(bool value) {
    disableAutoScale = value;
    for (const Ref<TableItem>& icon : icons) icon->SetAutoScale(!value);
}

// ---- Products ----

void ItemTableController::UpdateTable(Queue queue) {
    std::vector<SharedDrop> products = queue->GetDrop();
    if (products.empty() && UseGrowthAnimation && queue->GotJob()) {
        return BeginGrowth(queue, queue->GetCurrentJob());
    }
    activeDrop = products.empty() || TimeoutRoutine.IsRunning() ? nullptr : products.front();
    UpdateIcons({products.begin(), products.end()});
    for (const Ref<TableItem>& icon : icons) {
        if (icon->Drop) ApplyDrop(*icon);
    }
    AnimStart();
}

void ItemTableController::UpdateIcons(const std::vector<Production>& list) {
    AnimStop();
    std::map<Production, int> missing;
    for (const Production& entry : list) missing[entry] = SplitDrop ? entry->Count : 1;
    for (const Ref<TableItem>& icon : icons) {
        auto found = missing.find(icon->Drop);
        if (found == missing.end() || found->second <= 0) {
            icon->Reset();
        } else {
            --found->second;
        }
    }
    auto next = list.begin();
    for (const Ref<TableItem>& icon : icons) {
        if (icon->Drop) continue;
        while (next != list.end() && missing[*next] <= 0) ++next;
        if (next == list.end()) return;
        icon->Drop = *next;
        --missing[*next];
    }
}

void ItemTableController::ApplyDrop(TableItem& icon) const {
    bool isWaiting = ActiveTimeout > 0 && icon.Drop != activeDrop;
    if (ActiveTimeout > 0) icon.SetIsClickable(!isWaiting);
    const Sprite* picture = isWaiting ? Extensions::Last(GrowthFrames) : DropSprite(icon);
    icon.Set(picture || !icon.Drop->AsItem ? picture : icon.Drop->AsItem->icon);
}

const Sprite* ItemTableController::DropSprite(const TableItem& icon) const {
    for (const ItemSprite& custom : CustomProductonSprites) {
        if (custom.Item == icon.Drop->AsItem) return custom.Sprite;
    }
    return icon.CustomDrop() ? icon.CustomDropSprite : CustomProductionSprite;
}

void ItemTableController::OnTryClaim(Queue, bool& allowed) {
    if (TimeoutRoutine.IsRunning()) allowed = false;
}

void ItemTableController::OnClaimed(Queue queue, SharedDrop) {
    TimeoutRoutine.Stop();
    TimeoutRoutine = StartRoutine(this, Pause());
    UpdateTable(queue);
}

Routine ItemTableController::Pause() {
    co_await Seconds(ActiveTimeout);
    TimeoutRoutine = {};
    UpdateTable(Data);
}

// ---- Growth ----

void ItemTableController::BeginGrowth(Queue queue, SharedJob job) {
    UpdateIcons({job});
    UpdateGrowth(queue, job);
}

void ItemTableController::UpdateGrowth(Queue, SharedJob job) {
    for (const Ref<TableItem>& icon : icons) {
        if (icon->Drop != job) continue;
        const auto& frames = icon->CustomGrowth() ? icon->CustomGrowthSprites : GrowthFrames;
        int count = int(frames.size());
        // Old saves don't know its length.
        int length = std::max({job->Length, job->Timer(), 1});
        int passed = count - 1 - (job->Timer() - 1) * count / length;
        const Sprite* frame = Extensions::GetClamped(frames, passed);
        icon->Set(frame || !job->AsItem ? frame : job->AsItem->icon);
    }
}

void ItemTableController::EndGrowth(Queue, SharedJob job) {
    for (const Ref<TableItem>& icon : icons) {
        if (icon->Drop == job) icon->Reset();
    }
}

// ---- Attention ----

void ItemTableController::AnimStart() {
    if (Animation == AnimationType::None || !Data->GotDrop()) return;
    trans = nullptr;
    DropIndex = 0;
    AnimRoutine = StartRoutine(this, Animate());
}

void ItemTableController::AnimStop() {
    AnimRoutine.Stop();
    ResetDrop();
    trans = nullptr;
}

// The next icon in turn that shows something.
bool ItemTableController::GetDrop() {
    int count = int(icons.size());
    for (int i = 1; i <= count; ++i) {
        int index = (DropIndex + i) % count;
        if (!icons[std::size_t(index)]->Drop) continue;
        DropIndex = index;
        trans = icons[std::size_t(index)]->GetObject();
        scale = trans->LocalScale();
        position = trans->LocalPosition();
        return true;
    }
    trans = nullptr;
    return false;
}

void ItemTableController::ResetDrop() {
    if (!trans) return;
    trans->SetLocalPosition(position);
    trans->SetLocalScale(scale);
}

Routine ItemTableController::Animate() {
    static constexpr Vector3 jump[] = {{}, {}, {0, 0.1f, 0}, {0, 0.12f, 0}, {0, 0.09f, 0}, {}, {}};
    static constexpr Vector3 stretch[] = {
        {1, 1, 1},         {1.05f, 0.95f, 1}, {0.95f, 1.05f, 1}, {0.99f, 1.01f, 1}, {1, 1, 1},
        {0.99f, 1.01f, 1}, {0.95f, 1.05f, 1}, {0.93f, 1.1f, 1},  {1.08f, 0.92f, 1}, {1, 1, 1}};
    std::vector<Vector3> shakes(5);
    for (Vector3& shake : shakes) shake = {Random::Range(-0.01f, 0.01f), Random::Range(-0.01f, 0.01f), 0};
    float speed = Animation == AnimationType::Jumping ? 1.1f : 1;
    while (true) {
        co_await Seconds(Random::Range(1.5f, 3.0f));
        if (!GetDrop()) co_return;
        for (float progress = 0; progress < 1; progress += speed * Time::Delta()) {
            float swing = std::sin(progress * std::numbers::pi_v<float>);
            if (Animation == AnimationType::Shaking) {
                trans->SetLocalPosition(position + Extensions::Lerp(shakes, progress) * swing);
            } else if (Animation == AnimationType::Jumping) {
                trans->SetLocalPosition(position + Extensions::Lerp(jump, progress));
                trans->SetLocalScale(Vector3::Scale(scale, Extensions::Lerp(stretch, progress)));
            } else {
                trans->SetLocalScale(scale * (1 + 0.1f * swing));
            }
            co_await NextFrame();
        }
        ResetDrop();
    }
}
