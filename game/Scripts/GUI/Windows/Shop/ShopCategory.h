#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/Entities/Enumerations.h"

class FieldVisitor;
class Sprite;

// A list of building types that the shop shows at once.
struct ShopSubCategory {
    std::string name;
    const Sprite* icon = nullptr;
    // By their ids.
    std::vector<int> entetys;

    void Fields(FieldVisitor& fields);
};

// A tab of the shop.
struct ShopCategory {
    // A language key, once the shop has woken.
    std::string name;
    const Sprite* icon = nullptr;
    // All that is sold of them. Without any, the lists are as authored.
    std::vector<EntityCategory> Category;
    std::vector<ShopSubCategory> SubCategories;

    void Fields(FieldVisitor& fields);
};
