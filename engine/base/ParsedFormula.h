#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// One step of a computation on a stack of numbers. It does its part and goes on with the instruction behind
// it.
struct FormulaInstruction {
    // The top of the stack travels apart from the numbers below it.
    using Step = double (*)(const FormulaInstruction* self, const double* values, double* below, double top);
    Step step;
    std::uint32_t index;       // of a variable or constant, or of a function
    std::uint32_t second = 0;  // of another variable or constant
};

// An arithmetic text such as "50 + 25*(R*3+L^1.3)", translated once and computed as often as wanted.
//
// Numbers, + - * / ^, a leading minus, brackets, the constants PI and e, and the functions of the table in
// the source file. "^" binds tightest and from the right: -2^2 is -4. Every other name is a variable that
// starts at 0. Arguments left out of a call count as 0. Computing cannot fail: a division by zero gives an
// infinity or not-a-number.
class ParsedFormula {
public:
    // None when the text is malformed or uses an unknown function.
    static std::unique_ptr<ParsedFormula> Parse(std::string_view text);

    // Does nothing for a name that the text doesn't use. Upper and lower case differ.
    void Set(std::string_view variable, double value) {
        for (const Variable& known : variables) {
            // Most names are one letter, which needs no call to compare.
            if (known.name.size() == variable.size() && known.name[0] == variable[0] &&
                (variable.size() == 1 || known.name == variable)) {
                values[known.index] = value;
                return;
            }
        }
    }
    double Value() const;

private:
    friend class FormulaTranslator;
    ParsedFormula() = default;

    struct Variable {
        std::string name;
        std::uint32_t index;
    };

    std::vector<FormulaInstruction> code;
    std::vector<double> values;  // variables and constants
    std::vector<Variable> variables;
};
