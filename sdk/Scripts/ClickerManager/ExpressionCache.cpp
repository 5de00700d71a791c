/*
 * Turns a formula into one whole number per player level, so that lookups during play don't parse
 * anything. Refresh fills the table by running Evaluate for levels 1, 2 and so on; Value and
 * ValueFor read what the last Refresh left there.
 */
#include "sdk/Scripts/ClickerManager/ExpressionCache.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/base/ParsedFormula.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Expression.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerExperience.h"

void ExpressionCache::Fields(FieldVisitor& fields) {
    fields("Expression", Expression);
}

std::string ExpressionCache::FindFault() const {
    return ::Expression(Expression).FindFault();
}

int ExpressionCache::Value() const {
    return ValueFor(Player::Current()->level());
}

// Level 1 sits at index 0, so level 5 reads values[4].
int ExpressionCache::ValueFor(int level) const {
    return Extensions::GetClamped(values, level - 1, -1);
}

// Without an experience table the size stays as it is, at first one entry for level 1. A formula
// that can't be parsed fills every entry with -1.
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
