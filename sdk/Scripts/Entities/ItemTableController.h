#pragma once

#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Vector3.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/Components/EntityDrop.h"
#include "sdk/Scripts/Entities/TableItem.h"

class EntityView;

// Shows over a building what waits there to be collected and, if wanted, how the next product grows.
class ItemTableController : public Component {
public:
    using Production = TableItem::Production;
    enum class AnimationType { None, Shaking, Jumping, Pulsing };

    struct ItemSprite {
        const ItemData* Item = nullptr;
        const ::Sprite* Sprite = nullptr;
        void Fields(FieldVisitor& fields);
    };

    Ref<EntityView> View;
    Ref<ComponentJobQueueData> Data;
    std::vector<Ref<TableItem>> icons;
    // An icon for each unit of a product.
    bool SplitDrop = false;
    bool UseGrowthAnimation = false;
    // From the first to the last.
    std::vector<const Sprite*> GrowthFrames;
    // Instead of the products' own icons.
    const Sprite* CustomProductionSprite = nullptr;
    std::vector<ItemSprite> CustomProductonSprites;
    // Reminds the player of products that wait.
    AnimationType Animation = AnimationType::None;
    // Above 0, only the oldest product can be claimed, and none for so many seconds after each claim.
    float ActiveTimeout = 0;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;

    bool IsClickable() const { return isClickable; }
    void SetIsClickable(bool value);
    bool DisableAutoScale() const { return disableAutoScale; }
    void SetDisableAutoScale(bool value);

private:
    using Queue = ComponentJobQueueData*;

    void UpdateTable(Queue queue);
    void BeginGrowth(Queue queue, SharedJob job);
    void UpdateGrowth(Queue queue, SharedJob job);
    void EndGrowth(Queue queue, SharedJob job);
    void OnTryClaim(Queue queue, bool& allowed);
    void OnClaimed(Queue queue, SharedDrop drop);
    // Icons keep what they show as long as it is there; free ones take what isn't shown yet.
    void UpdateIcons(const std::vector<Production>& list);
    void ApplyDrop(TableItem& icon) const;
    const Sprite* DropSprite(const TableItem& icon) const;
    Routine Pause();
    // Removes itself.
    void Destroy();

    // ---- Attention ----
    void AnimStart();
    void AnimStop();
    bool GetDrop();
    void ResetDrop();
    Routine Animate();

    bool isClickable = false;
    bool disableAutoScale = false;
    Production activeDrop;
    RoutineHandle TimeoutRoutine;
    RoutineHandle AnimRoutine;
    // The icon that moves, and how it was before.
    int DropIndex = 0;
    Ref<SceneObject> trans;
    Vector3 scale;
    Vector3 position;
};

template <>
inline constexpr auto enumMembers<ItemTableController::AnimationType> =
    Members<ItemTableController::AnimationType>(
        {{"None", 0}, {"Shaking", 1}, {"Jumping", 2}, {"Pulsing", 3}});
