#pragma once

#include "game/Scripts/GUI/ItemPrefab.h"

enum class Icons : std::uint8_t;

// A line that says what something brings.
class ShopItemDescriptionPrefab : public ItemPrefab {
public:
    using ItemPrefab::Init;

    Ref<SceneObject> maxText;

    void Fields(FieldVisitor& fields) override;
    void Init(const Sprite* sprite, int count, bool isUp);
    void Init(const Sprite* sprite, int count);
    void Init(const Sprite* sprite, const std::string& text) override;
    void Init(const std::string& text);
    // People; with `isWhole` the number stands for itself.
    void Init(int count, bool isWhole);
    // A bonus in percent.
    void Init(Icons icon, int showBonus);

private:
    void Show(const Sprite* sprite, const std::string& text, bool isLimit);
};
