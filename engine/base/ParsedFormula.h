#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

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
    void Set(std::string_view variable, double value);
    double Value() const;

private:
    friend class FormulaTranslator;
    ParsedFormula() = default;

    // A machine with a stack whose top lies apart. The plain operations take their right side from `values`,
    // those named …Below combine the top with the number below it.
    enum class Operation : std::uint8_t {
        End,
        Load,
        Add,
        Subtract,
        Multiply,
        Divide,
        Power,
        AddBelow,
        SubtractBelow,
        MultiplyBelow,
        DivideBelow,
        PowerBelow,
        Negate,
        Call
    };
    struct Instruction {
        Operation operation;
        std::uint32_t index;  // into `values`; for Call into the table of functions
    };
    struct Variable {
        std::string name;
        std::uint32_t index;
    };

    std::vector<Instruction> code;
    std::vector<double> values;  // variables and constants
    std::vector<Variable> variables;
};
