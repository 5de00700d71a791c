#include "engine/base/ParsedFormula.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <functional>
#include <numbers>

#include "engine/base/Random.h"

namespace {

// Both keep hostile texts from exhausting the stack; the longest authored formula needs a tenth.
constexpr int deepestNesting = 200;
constexpr int largestStack = 256;

struct Function {
    std::string_view name;
    int argumentCount;
    double (*compute)(const double* arguments);
};

double Ceiling(const double* a) {
    return a[1] == 0 ? std::ceil(a[0]) : std::ceil(a[0] / a[1]) * a[1];
}

// `std::nearbyint` rounds halves to the even neighbour, as the program never changes the rounding mode.
constexpr Function functions[] = {
    {"min", 2, [](const double* a) { return std::min(a[0], a[1]); }},
    {"max", 2, [](const double* a) { return std::max(a[0], a[1]); }},
    // The second argument, when given, is the step to round to.
    {"ceil", 2, Ceiling},
    {"ceiling", 2, Ceiling},
    {"round", 2,
     [](const double* a) { return a[1] == 0 ? std::nearbyint(a[0]) : std::nearbyint(a[0] / a[1]) * a[1]; }},
    {"floor", 1, [](const double* a) { return std::floor(a[0]); }},
    {"abs", 1, [](const double* a) { return std::fabs(a[0]); }},
    {"sqrt", 1, [](const double* a) { return std::sqrt(a[0]); }},
    {"ln", 1, [](const double* a) { return std::log(a[0]); }},
    {"lg", 1, [](const double* a) { return std::log10(a[0]); }},
    {"sin", 1, [](const double* a) { return std::sin(a[0]); }},
    {"cos", 1, [](const double* a) { return std::cos(a[0]); }},
    {"tan", 1, [](const double* a) { return std::tan(a[0]); }},
    {"asin", 1, [](const double* a) { return std::asin(a[0]); }},
    {"acos", 1, [](const double* a) { return std::acos(a[0]); }},
    {"atan", 1, [](const double* a) { return std::atan(a[0]); }},
    {"atan2", 2, [](const double* a) { return std::atan2(a[0], a[1]); }},
    // From, to, part of the way.
    {"lerp", 3, [](const double* a) { return a[0] + (a[1] - a[0]) * a[2]; }},
    // Condition, value when it is not 0, value when it is.
    {"ifelse", 3, [](const double* a) { return a[0] != 0 ? a[1] : a[2]; }},
    {"mod", 2, [](const double* a) { return std::fmod(a[0], a[1]); }},
    // -1, 0 or 1.
    {"compar", 2, [](const double* a) { return double(a[0] > a[1]) - double(a[0] < a[1]); }},
    {"equals", 2, [](const double* a) { return double(a[0] == a[1]); }},
    // Between the two arguments; between 0 and 1 without any.
    {"rnd", 2,
     [](const double* a) {
         return a[0] == 0 && a[1] == 0 ? double(Random::Value())
                                       : double(Random::Range(float(a[0]), float(a[1])));
     }},
};

using Instruction = FormulaInstruction;

double End(const Instruction*, const double*, double*, double top) {
    return top;
}

double Load(const Instruction* self, const double* values, double* below, double top) {
    *below = top;
    top = values[self->index];
    [[clang::musttail]] return self[1].step(self + 1, values, below + 1, top);
}

double Negate(const Instruction* self, const double* values, double* below, double top) {
    [[clang::musttail]] return self[1].step(self + 1, values, below, -top);
}

double Call(const Instruction* self, const double* values, double* below, double top) {
    const Function& function = functions[self->index];
    *below = top;
    below += 1 - function.argumentCount;
    top = function.compute(below);
    [[clang::musttail]] return self[1].step(self + 1, values, below, top);
}

template <class Compute>
double OfTwoValues(const Instruction* self, const double* values, double* below, double top) {
    *below = top;
    top = Compute()(values[self->index], values[self->second]);
    [[clang::musttail]] return self[1].step(self + 1, values, below + 1, top);
}

template <class Compute>
double WithValue(const Instruction* self, const double* values, double* below, double top) {
    top = Compute()(top, values[self->index]);
    [[clang::musttail]] return self[1].step(self + 1, values, below, top);
}

template <class Compute>
double WithBelow(const Instruction* self, const double* values, double* below, double top) {
    top = Compute()(below[-1], top);
    [[clang::musttail]] return self[1].step(self + 1, values, below - 1, top);
}

struct RaiseToPower {
    double operator()(double base, double exponent) const { return std::pow(base, exponent); }
};

struct Operator {
    bool commutes;
    Instruction::Step ofTwoValues, withValue, withBelow;
};

template <class Compute>
constexpr Operator MakeOperator(bool commutes) {
    return {commutes, OfTwoValues<Compute>, WithValue<Compute>, WithBelow<Compute>};
}

constexpr Operator add = MakeOperator<std::plus<double>>(true);
constexpr Operator subtract = MakeOperator<std::minus<double>>(false);
constexpr Operator multiply = MakeOperator<std::multiplies<double>>(true);
constexpr Operator divide = MakeOperator<std::divides<double>>(false);
constexpr Operator power = MakeOperator<RaiseToPower>(false);

bool IsLetter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}
bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

}  // namespace

// Reads the text from left to right, one method for each strength of binding. Each method appends the code
// that leaves its result on top of the stack, and answers false when the text is malformed.
class FormulaTranslator {
public:
    FormulaTranslator(std::string_view text, ParsedFormula& result) : rest(text), result(result) {}

    bool Translate() {
        if (!Sum() || Next() != '\0' || !rest.empty()) return false;
        Emit(End);
        return largest <= largestStack;
    }

private:
    std::string_view rest;
    ParsedFormula& result;
    int nesting = 0;
    int size = 0, largest = 0;  // of the stack

    // The next character that is no blank; 0 at the end.
    char Next() {
        rest.remove_prefix(std::min(rest.find_first_not_of(" \t\r\n"), rest.size()));
        return rest.empty() ? '\0' : rest.front();
    }

    bool Take(char expected) {
        if (Next() != expected) return false;
        rest.remove_prefix(1);
        return true;
    }

    void Emit(Instruction::Step step, std::size_t index = 0) {
        result.code.push_back({step, std::uint32_t(index)});
    }

    void LoadValue(std::size_t index) {
        Emit(Load, index);
        largest = std::max(largest, ++size);
    }

    void LoadConstant(double value) {
        LoadValue(result.values.size());
        result.values.push_back(value);
    }

    void LoadVariable(std::string_view name) {
        for (const auto& variable : result.variables)
            if (variable.name == name) return LoadValue(variable.index);
        result.variables.push_back({std::string(name), std::uint32_t(result.values.size())});
        LoadConstant(0);
    }

    bool IsSingleLoad(std::size_t from, std::size_t to) const {
        return to - from == 1 && result.code[from].step == Load;
    }

    // Joins the code of a left and a right side. A side that is one variable or constant needs no place on
    // the stack.
    void Combine(const Operator& sign, std::size_t left, std::size_t right) {
        auto& code = result.code;
        size--;
        if (IsSingleLoad(left, right) && IsSingleLoad(right, code.size())) {
            code[left] = {sign.ofTwoValues, code[left].index, code[right].index};
            code.pop_back();
        } else if (IsSingleLoad(right, code.size())) {
            code.back().step = sign.withValue;
        } else if (sign.commutes && IsSingleLoad(left, right)) {
            const std::uint32_t index = code[left].index;
            code.erase(code.begin() + std::ptrdiff_t(left));
            Emit(sign.withValue, index);
        } else {
            Emit(sign.withBelow);
        }
    }

    bool Sum() {
        const std::size_t left = result.code.size();
        if (!Product()) return false;
        for (;;) {
            const std::size_t right = result.code.size();
            const char sign = Next();
            if (sign != '+' && sign != '-') return true;
            rest.remove_prefix(1);
            if (!Product()) return false;
            Combine(sign == '+' ? add : subtract, left, right);
        }
    }

    bool Product() {
        const std::size_t left = result.code.size();
        if (!Signed()) return false;
        for (;;) {
            const std::size_t right = result.code.size();
            const char sign = Next();
            if (sign != '*' && sign != '/') return true;
            rest.remove_prefix(1);
            if (!Signed()) return false;
            Combine(sign == '*' ? multiply : divide, left, right);
        }
    }

    // All nesting passes through here.
    bool Signed() {
        if (++nesting > deepestNesting) return false;
        if (Take('-')) {
            if (!Signed()) return false;
            Emit(Negate);
        } else if (!Power()) {
            return false;
        }
        nesting--;
        return true;
    }

    bool Power() {
        const std::size_t left = result.code.size();
        if (!Single()) return false;
        const std::size_t right = result.code.size();
        if (!Take('^')) return true;
        if (!Signed()) return false;
        Combine(power, left, right);
        return true;
    }

    bool Single() {
        if (Take('(')) return Sum() && Take(')');
        const char first = Next();
        if (IsDigit(first) || first == '.') return Number();
        if (!IsLetter(first)) return false;
        const auto end =
            std::find_if_not(rest.begin(), rest.end(), [](char c) { return IsLetter(c) || IsDigit(c); });
        const std::string_view name = rest.substr(0, std::size_t(end - rest.begin()));
        rest.remove_prefix(name.size());
        if (Take('(')) return Arguments(name);
        if (name == "PI")
            LoadConstant(std::numbers::pi);
        else if (name == "e")
            LoadConstant(std::numbers::e);
        else
            LoadVariable(name);
        return true;
    }

    bool Number() {
        double value = 0;
        const auto [end, error] =
            std::from_chars(rest.data(), rest.data() + rest.size(), value, std::chars_format::fixed);
        if (error != std::errc()) return false;
        rest.remove_prefix(std::size_t(end - rest.data()));
        LoadConstant(value);
        return true;
    }

    // Behind the opening bracket.
    bool Arguments(std::string_view name) {
        const auto function = std::find_if(std::begin(functions), std::end(functions),
                                           [&](const Function& candidate) { return candidate.name == name; });
        if (function == std::end(functions)) return false;
        int count = 0;
        if (Next() != ')') {
            do {
                if (Next() == ',' || Next() == ')')
                    LoadConstant(0);
                else if (!Sum())
                    return false;
                count++;
            } while (Take(','));
        }
        if (!Take(')') || count > function->argumentCount) return false;
        for (; count < function->argumentCount; count++) LoadConstant(0);
        Emit(Call, std::size_t(function - std::begin(functions)));
        size += 1 - count;
        return true;
    }
};

std::unique_ptr<ParsedFormula> ParsedFormula::Parse(std::string_view text) {
    std::unique_ptr<ParsedFormula> result(new ParsedFormula);
    if (!FormulaTranslator(text, *result).Translate()) return nullptr;
    return result;
}

double ParsedFormula::Value() const {
    double stack[largestStack + 1];  // a call lays its last argument beside the others
    return code.front().step(code.data(), values.data(), stack, 0);
}
