#include "sdk/Scripts/Tools/Expression.h"

#include <limits>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/base/ParsedFormula.h"

namespace {

int ToInt(double value) {
    // Formulas are balanced against this loss of precision: a hair above one half counts as one half.
    const float narrowed = float(value);
    if (narrowed == std::numeric_limits<float>::infinity()) return std::numeric_limits<int>::min();
    return RoundEven(narrowed);
}

}  // namespace

Expression::Expression() = default;
Expression::Expression(std::string formula) : formula(std::move(formula)) {}
Expression::Expression(const Expression& other)
    : SavedArguments(other.SavedArguments), formula(other.formula) {}
Expression::Expression(Expression&&) noexcept = default;
Expression::~Expression() = default;

Expression& Expression::operator=(Expression other) noexcept {
    SavedArguments = std::move(other.SavedArguments);
    formula = std::move(other.formula);
    exp = std::move(other.exp);
    parsed = std::move(other.parsed);
    return *this;
}

void Expression::Arg::Fields(FieldVisitor& fields) {
    fields("Key", Key)("Value", Value);
}

void Expression::Fields(FieldVisitor& fields) {
    fields("formula", formula)("SavedArguments", SavedArguments);
}

std::string Expression::FindFault() const {
    return !IsDefined() || Parse() ? "" : "\"" + formula + "\" is no formula, or has an unknown function";
}

bool Expression::Parse() const {
    // Authored fields may be read, or copied, again.
    if (!exp || parsed != formula) {
        exp = ParsedFormula::Parse(formula);
        parsed = formula;
    }
    return exp != nullptr;
}

void Expression::Apply(Arguments arguments) const {
    for (const Arg& argument : arguments) exp->Set(argument.Key, argument.Value);
}

double Expression::EvaluateLists(std::initializer_list<Arguments> lists) const {
    if (!Parse()) return 0;
    for (const Arguments& arguments : lists) Apply(arguments);
    return exp->Value();
}

int Expression::EvaluateListsToInt(std::initializer_list<Arguments> lists) const {
    return ToInt(EvaluateLists(lists));
}

double Expression::Evaluate(Arguments arguments) const {
    return EvaluateLists({SavedArguments, arguments});
}

double Expression::Evaluate(std::initializer_list<Given> arguments) const {
    if (!Parse()) return 0;
    Apply(SavedArguments);
    for (const Given& argument : arguments) exp->Set(argument.key, argument.value);
    return exp->Value();
}

int Expression::EvaluateToInt(Arguments arguments) const {
    return ToInt(Evaluate(arguments));
}

int Expression::EvaluateToInt(std::initializer_list<Given> arguments) const {
    return ToInt(Evaluate(arguments));
}
