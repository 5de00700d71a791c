#pragma once

#include <initializer_list>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

class FieldVisitor;
class ParsedFormula;

// A balance number as a formula, authored with the row or component that holds it.
//
//     price.EvaluateToInt({{"L", Player::Level()}, {"C", count}})
//
// A broken formula gives 0 and never stops the game. A variable that an evaluation doesn't name keeps the
// value that the last evaluation of this very object gave it.
class Expression {
public:
    struct Arg {
        std::string Key;
        float Value = 0;

        Arg() = default;
        template <class Number>
        requires std::is_arithmetic_v<Number> Arg(std::string key, Number value)
            : Key(std::move(key)), Value(float(value)) {}
        void Fields(FieldVisitor& fields);
    };
    using Arguments = std::span<const Arg>;

    // An argument written on the spot; the name is only looked at during the call.
    struct Given {
        std::string_view key;
        float value;

        template <class Number>
        requires std::is_arithmetic_v<Number>
        constexpr Given(std::string_view key, Number value) : key(key), value(float(value)) {}
    };

    // Applied before the arguments of the caller, who may so override them.
    std::vector<Arg> SavedArguments;

    Expression();
    explicit Expression(std::string formula);
    // A copy starts with its variables at 0.
    Expression(const Expression& other);
    Expression(Expression&&) noexcept;
    Expression& operator=(Expression other) noexcept;
    ~Expression();
    void Fields(FieldVisitor& fields);
    // A text that is no formula would count as 0 without a word.
    std::string FindFault() const;

    const std::string& Formula() const { return formula; }
    // Writing the same text again keeps the variables.
    void SetFormula(std::string text) { formula = std::move(text); }
    bool IsDefined() const { return !formula.empty(); }

    double Evaluate(Arguments arguments = {}) const;
    double Evaluate(std::initializer_list<Given> arguments) const;
    // Halves go to the even neighbour; a value beyond the range gives the nearest end, but plus infinity the
    // lowest.
    int EvaluateToInt(Arguments arguments = {}) const;
    int EvaluateToInt(std::initializer_list<Given> arguments) const;

    // Exactly these lists, in this order; the saved arguments join only when they are among them.
    double EvaluateLists(std::initializer_list<Arguments> lists) const;
    int EvaluateListsToInt(std::initializer_list<Arguments> lists) const;

private:
    bool Parse() const;
    void Apply(Arguments arguments) const;

    std::string formula;
    mutable std::unique_ptr<ParsedFormula> exp;  // made by the first evaluation
    mutable std::string parsed;                  // what it was made of
};
