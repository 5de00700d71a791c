#pragma once

#include <string>
#include <vector>

class FieldVisitor;

// A formula of the player's level L and the level U from which its group works, worked out for every level
// ahead of play.
class ExpressionCache {
public:
    std::string Expression;

    explicit ExpressionCache(std::string formula = "20") : Expression(std::move(formula)) {}
    void Fields(FieldVisitor& fields);
    std::string FindFault() const;

    // At the current player's level.
    int Value() const;
    // Levels outside the table count as its first or last.
    int ValueFor(int level) const;
    void Refresh(int unlockLevel);
    // -1 when the formula is broken.
    double Evaluate(int level, int unlockLevel) const;

private:
    std::vector<int> values{0};
};
