// Evaluating formulas that were parsed once, against muParser with its variables bound.

#include <muParser.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>

#include "sdk/Scripts/Tools/Expression.h"

namespace {

constexpr int evaluations = 200000;

template <class Evaluate>
double Nanoseconds(Evaluate evaluate, double& sum) {
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    for (int i = 0; i < evaluations; i++) sum += evaluate(float(i % 100), float(i % 7));
    return std::chrono::duration<double, std::nano>(Clock::now() - start).count() / evaluations;
}

// `evaluate` gives our formula the variables that its text names.
template <class Evaluate>
void Compare(const char* formula, Evaluate evaluate) {
    const Expression expression{formula};
    double level = 0, random = 0;
    mu::Parser parser;
    parser.DefineVar("L", &level);
    parser.DefineVar("R", &random);
    parser.SetExpr(formula);

    const auto ours = [&](float l, float r) { return evaluate(expression, l, r); };
    const auto theirs = [&](float l, float r) {
        level = l;
        random = r;
        return parser.Eval();
    };
    // The best of several rounds in turn: other programs disturb both sides alike.
    double ourTime = 1e9, theirTime = 1e9, ourSum = 0, theirSum = 0;
    for (int round = 0; round < 15; round++) {
        ourTime = std::min(ourTime, Nanoseconds(ours, ourSum));
        theirTime = std::min(theirTime, Nanoseconds(theirs, theirSum));
    }
    std::printf("%-22s %5.1f ns, muParser %5.1f ns, ratio %.2f%s\n", formula, ourTime, theirTime,
                ourTime / theirTime, std::abs(ourSum - theirSum) < 1e-6 * theirSum ? "" : "  RESULTS DIFFER");
}

}  // namespace

int main() {
    Compare("50 + 25*(R*3+L^1.3)", [](const Expression& expression, float l, float r) {
        return expression.Evaluate({{"L", l}, {"R", r}});
    });
    Compare("45 + L * L * 5", [](const Expression& expression, float l, float) {
        return expression.Evaluate({{"L", l}});
    });
}
