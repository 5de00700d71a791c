#include "sdk/Scripts/ClickerManager/ClickerGroup.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/base/ParsedFormula.h"
#include "engine/content/Content.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerExperience.h"

// ---- Formulas ----

void ExpressionCache::Fields(FieldVisitor& fields) {
    fields("Expression", Expression);
}

int ExpressionCache::Value() const {
    return ValueFor(Player::Current()->level());
}

int ExpressionCache::ValueFor(int level) const {
    return Extensions::GetClamped(values, level - 1, -1);
}

void ExpressionCache::Refresh(int unlockLevel) {
    if (PlayerExperience* table = PlayerExperience::instance()) values.resize(table->levels.size());
    for (std::size_t i = 0; i < values.size(); ++i) {
        values[i] = RoundDown(float(Evaluate(int(i) + 1, unlockLevel)));
    }
}

double ExpressionCache::Evaluate(int level, int unlockLevel) const {
    std::unique_ptr<ParsedFormula> formula = ParsedFormula::Parse(Expression);
    if (!formula) return -1;
    formula->Set("L", level);
    formula->Set("U", unlockLevel);
    return formula->Value();
}

// ---- Groups ----

void ClickerGroup::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("index", index)("MaxCount", MaxCount)("UnlockLevel", UnlockLevel);
    fields("NeedUnlockArea", NeedUnlockArea)("QuestRequired", QuestRequired);
    fields("CollectCount", CollectCount)("RestoreSpeed", RestoreSpeed);
}

void ClickerGroup::AfterLoad() {
    DataAsset::AfterLoad();
    if (index <= 0) Content::Fault(*this, "a group of clickers needs an index above 0");
    for (ClickerGroup* other : Content::All<ClickerGroup>()) {
        if (other == this) break;
        if (other->index == index) Content::Fault(*this, "the index is taken by " + other->name);
    }
}

int ClickerGroup::AvailableCount() const {
    int today = Player::Current()->Clickers->GetClicks(this);
    int most = std::min(MaxCount, CollectCount.Value() - today);
    return std::max(0, most - Usages);
}

void ClickerGroup::RefreshTables() {
    CollectCount.Refresh(UnlockLevel);
    RestoreSpeed.Refresh(UnlockLevel);
}

void EntityGroup::Fields(FieldVisitor& fields) {
    ClickerGroup::Fields(fields);
    fields("Clickers", Clickers);
}

std::string EntityGroup::Autoname() const {
    for (const EntityData* row : Clickers) {
        if (row) return row->name;
    }
    return ClickerGroup::Autoname();
}

void ClickerObjectInfo::Fields(FieldVisitor& fields) {
    fields("ObjectMode", ObjectMode)("Postfix", Postfix)("Object", Object)("Icon", Icon);
}

void PrefabGroup::Fields(FieldVisitor& fields) {
    ClickerGroup::Fields(fields);
    fields("Clickers", Clickers);
}
