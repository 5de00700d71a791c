#pragma once

#include <memory>

#include "sdk/Scripts/GUI/GUIItem.h"

// What a row shows: any shared record.
using RowData = std::shared_ptr<void>;

// The view of a row. Views are bound to other rows as the list scrolls.
class PooledScrollPanelItem : public GUIItem {
public:
    virtual RowData Data() const { return data; }
    virtual void SetData(const RowData& value) { data = value; }
    virtual void OnShow() {}
    virtual void OnHide() {}

private:
    RowData data;
};
