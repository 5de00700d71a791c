#pragma once

#include <functional>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Vector2.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/GUI/PooledScrollPanelItem.h"

class ScrollView;

// A long vertical list of rows of one height. Only rows in sight have a view.
class PooledScrollPanel : public Component {
public:
    using Match = std::function<bool(const RowData&)>;

    Ref<SceneObject> ElementPrefab;
    // The template stands outside of the panel and is only copied; otherwise it is the first view.
    bool IsAsset = false;
    Ref<ScrollView> Scroller;
    // Seconds between rows that come into sight, 0 is one a frame; below 0 all get their views at once.
    float ShowTimeout = -1;
    // Rows to make ready before the first and behind the last one in sight.
    Vector2 ViewSizeOffsets;
    Event<PooledScrollPanelItem*> OnItemShow;
    Event<PooledScrollPanelItem*> OnItemHide;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;

    int Count() const { return int(elements.size()); }
    void Add(const RowData& data);
    void AddNoCheck(const RowData& data);
    void Remove(const RowData& data);
    void Set(const std::vector<RowData>& list, bool resetScroll);
    void Clear();
    // The row comes to the top.
    void ScrollTo(int index);
    void ScrollTo(const RowData& data);
    void ScrollTo(const Match& match);
    // The view of the first matching row that has one. Forced, the first matching row is scrolled to and gets
    // one.
    PooledScrollPanelItem* Find(const Match& match, bool forced);
    void Show(int index);
    void Push(int index);
    void CheckVisibility();

private:
    struct ItemLink {
        RowData Data;
        Ref<PooledScrollPanelItem> Visual;
    };

    PooledScrollPanelItem* Pop();
    void Place(int index);
    void OnScrolled(Vector2 position);
    void SetBand(float top);
    float ViewHeight() const;
    void StartShowing();
    Routine ShowWaiting();

    std::vector<ItemLink> elements;
    std::vector<Ref<PooledScrollPanelItem>> pool;
    float elementHeight = 0;
    float offset = 0;
    float bandTop = 0;
    int top = -1;
    int bottom = -1;
    std::vector<int> showElements;
    RoutineHandle showing;
};
