#pragma once

#include "sdk/Scripts/Database/DatabaseEntry.h"

// A generator of orders.
class TaskData : public DatabaseEntry {
public:
    const std::vector<Ref<iComponent>>* ComponentList() const override { return nullptr; }
    std::string GetCategoryKey() const override { return "none"; }
    std::uint8_t GetCategoryID() const override { return 0; }
    void SetCategory(std::uint8_t) override {}
};
