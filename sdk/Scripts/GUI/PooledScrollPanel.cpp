#include "sdk/Scripts/GUI/PooledScrollPanel.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/interface/RectangleNode.h"
#include "engine/interface/ScrollView.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void PooledScrollPanel::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("ElementPrefab", ElementPrefab)("IsAsset", IsAsset)("Scroller", Scroller);
    fields("ShowTimeout", ShowTimeout)("ViewSizeOffsets", ViewSizeOffsets);
}

void PooledScrollPanel::OnWake() {
    auto shape = ElementPrefab->GetComponent<RectangleNode>();
    elementHeight = shape->ownSize.y;
    offset = shape->pivot.y;
    if (IsAsset) return;
    ElementPrefab->SetActive(false);
    pool.emplace_back(ElementPrefab->GetComponent<PooledScrollPanelItem>());
}

void PooledScrollPanel::OnEnabled() {
    Scroller->onChange.Add(this, &PooledScrollPanel::OnScrolled);
    StartShowing();
}

void PooledScrollPanel::OnDisabled() {
    Scroller->onChange.Remove(this, &PooledScrollPanel::OnScrolled);
    showing = {};
}

float PooledScrollPanel::ViewHeight() const {
    return Scroller->Viewport().Size().y;
}

void PooledScrollPanel::OnScrolled(Vector2 position) {
    SetBand((1 - position.y) * (Scroller->content->Size().y - ViewHeight()));
}

void PooledScrollPanel::SetBand(float newTop) {
    bandTop = newTop;
    CheckVisibility();
}

// ---- Rows ----

void PooledScrollPanel::AddNoCheck(const RowData& data) {
    elements.push_back({data, nullptr});
    RectangleNode& content = *Scroller->content;
    content.SetSize({content.Size().x, elementHeight * float(Count())});
}

void PooledScrollPanel::Add(const RowData& data) {
    AddNoCheck(data);
    CheckVisibility();
}

void PooledScrollPanel::Remove(const RowData& data) {
    for (int index = Count() - 1; index >= 0; --index) {
        if (elements[std::size_t(index)].Data != data) continue;
        Push(index);
        for (int& waiting : showElements) waiting -= waiting > index;
        elements.erase(elements.begin() + index);
        for (int moved = index; moved < Count(); ++moved) Place(moved);
        top = bottom = -1;
        CheckVisibility();
        return;
    }
}

void PooledScrollPanel::Set(const std::vector<RowData>& list, bool resetScroll) {
    Clear();
    for (const RowData& data : list) AddNoCheck(data);
    if (resetScroll) {
        ScrollTo(0);
    } else {
        CheckVisibility();
    }
}

void PooledScrollPanel::Clear() {
    showElements.clear();
    for (int index = Count() - 1; index >= 0; --index) Push(index);
    elements.clear();
    top = bottom = -1;
}

// ---- Views ----

PooledScrollPanelItem* PooledScrollPanel::Pop() {
    PooledScrollPanelItem* view = nullptr;
    if (pool.empty()) {
        SceneObject* object = ElementPrefab->Copy();
        object->SetActive(false);
        object->SetParent(Scroller->content->GetObject(), Keep::Local);
        view = object->GetComponent<PooledScrollPanelItem>();
    } else {
        view = pool.back();
        pool.pop_back();
    }
    view->GetObject()->SetActive(true);
    return view;
}

void PooledScrollPanel::Show(int index) {
    ItemLink& row = elements.at(std::size_t(index));
    if (row.Visual) return;
    PooledScrollPanelItem* view = Pop();
    row.Visual = view;
    view->SetData(row.Data);
    Place(index);
    view->OnShow();
    // Whoever is told may change the list, and a view may replace the data it was given.
    if (index >= Count() || elements[std::size_t(index)].Visual != view) return;
    elements[std::size_t(index)].Data = view->Data();
    OnItemShow(view);
}

void PooledScrollPanel::Place(int index) {
    PooledScrollPanelItem* view = elements[std::size_t(index)].Visual;
    if (!view) return;
    auto shape = view->GetComponent<RectangleNode>();
    shape->anchorLow.y = shape->anchorHigh.y = 1;
    shape->SetOwnPosition({shape->OwnPosition().x, elementHeight * (offset - float(index) - 1)});
}

void PooledScrollPanel::Push(int index) {
    if (index < 0 || index >= Count()) return;
    std::erase(showElements, index);
    PooledScrollPanelItem* view = elements[std::size_t(index)].Visual;
    if (!view) return;
    elements[std::size_t(index)].Visual = nullptr;
    view->OnHide();
    OnItemHide(view);
    view->SetData(nullptr);
    view->GetObject()->SetActive(false);
    pool.emplace_back(view);
}

void PooledScrollPanel::CheckVisibility() {
    if (elements.empty()) return;
    auto row = [this](float height, float more) {
        return std::clamp(int(std::floor(height / elementHeight + more)), 0, Count() - 1);
    };
    int first = row(bandTop, ViewSizeOffsets.x);
    int last = row(bandTop + ViewHeight(), ViewSizeOffsets.y);
    if (first == top && last == bottom) return;
    int before = std::exchange(top, first);
    int after = std::exchange(bottom, last);
    for (int index = before; index < first; ++index) Push(index);
    for (int index = after; index > last; --index) Push(index);
    for (int index = first; index <= last && index < Count(); ++index) {
        if (elements[std::size_t(index)].Visual) continue;
        if (ShowTimeout < 0) {
            Show(index);
        } else {
            Extensions::AddOnce(showElements, index);
        }
    }
    StartShowing();
}

void PooledScrollPanel::StartShowing() {
    if (!showElements.empty() && !showing.IsRunning()) showing = StartRoutine(this, ShowWaiting());
}

Routine PooledScrollPanel::ShowWaiting() {
    while (!showElements.empty()) {
        int index = showElements.front();
        Show(index);
        std::erase(showElements, index);
        co_await Seconds(ShowTimeout);
    }
}

// ---- Scrolling ----

void PooledScrollPanel::ScrollTo(int index) {
    RectangleNode& content = *Scroller->content;
    // The last rows stay below, and a list that fits doesn't move.
    float lowest = std::max(content.Size().y - ViewHeight(), 0.0f);
    float position = std::clamp(elementHeight * float(index), 0.0f, lowest);
    content.SetOwnPosition({content.OwnPosition().x, position});
    Scroller->velocity = {};
    SetBand(position);
}

void PooledScrollPanel::ScrollTo(const RowData& data) {
    ScrollTo([&data](const RowData& other) { return other == data; });
}

void PooledScrollPanel::ScrollTo(const Match& match) {
    for (int index = 0; index < Count(); ++index) {
        if (match(elements[std::size_t(index)].Data)) return ScrollTo(index);
    }
}

PooledScrollPanelItem* PooledScrollPanel::Find(const Match& match, bool forced) {
    for (int index = 0; index < Count(); ++index) {
        if (!match(elements[std::size_t(index)].Data)) continue;
        if (forced) {
            ScrollTo(index);
            Show(index);
        }
        if (elements[std::size_t(index)].Visual) return elements[std::size_t(index)].Visual;
    }
    return nullptr;
}
