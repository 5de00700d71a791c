/*
 * Feeds formula texts to Expression and compares the numbers it gives, plain ones from Evaluate
 * and whole ones from EvaluateToInt. Named arguments stay in the object until its text changes, so
 * the order of calls matters within a test. A text that can't be read, or is nested too deeply,
 * gives 0 instead of an exception; the last test drives this with huge and random input.
 */
#include "sdk/Scripts/Tools/Expression.h"

#include <doctest/doctest.h>

#include "engine/base/Fields.h"

#include <climits>
#include <cmath>
#include <random>

#include "engine/base/Random.h"

TEST_CASE("formulas give the numbers their authors expect") {
    const struct {
        const char* formula;
        // Worked out from the arguments in the loop below. With L = 4, 2^3^2 - -L^2 is 2^9 + 16 =
        // 528: powers group from the right and bind tighter than the minus sign. A second argument
        // of round is the step: 37.5 / 25 = 1.5 goes to 2, hence 50.
        double value;
    } cases[] = {
        {"50 + 25*(R*3+L^1.3)", 50 + 25 * (2 * 3 + std::pow(4, 1.3))},
        {"45 + L * L * 5", 125},
        {"PF * S / (SF * P)", 100.0 * 3 / (6 * 5)},
        {"min( 60 + C * 60, 18000)", 480},
        {"ceil(S * 0.5 + L * 0.5 + R * 0.1)", 4},
        {"round(P / (1 + 0.1 * l)) * 30", 120},
        {"0.2", 0.2},
        {"10 - 4 - 3", 3},
        {"2 - (7 - L) / 2 * 3", -2.5},
        {"64 / L / 2", 8},
        {"2^3^2 - -L^2", 528},
        {"2 * -L + L^-1", -7.75},
        {"(L + 1) * (L - 1) - (1 - L) / (P - S)", 16.5},
        {"max(1, min(L, 3) + 1, )", 0},  // one argument too many
        {"min(5) + max(, 2)", 2},
        {"round(2.5) + round(3.5) + round(-0.5)", 6},
        {"round(37.5, 25) + ceil(26, 25) + ceiling(0.1) + floor(-0.5)", 50 + 50 + 1 - 1},
        {"ifelse(equals(L, 4), compar(L, 5), 9) + mod(7, L) + lerp(10, 20, 0.25)", -1 + 3 + 12.5},
        {"lg(1000) + ln(e) + cos(PI) + sqrt(16) + abs(-2) + atan2(0, 1)", 9},
        {"\tL\n", 4},
        {"C2", 0},
        // Broken ones.
        {"clamp(5-(P-11)*0.1,1,5)", 0},
        {"", 0},
        {" ", 0},
        {"(L", 0},
        {"L)", 0},
        {"L +", 0},
        {"5 L", 0},
        {"5..2", 0},
        {".", 0},
        {"L $ 2", 0},
        {"min(L, 2", 0},
        {"(1, 2)", 0},
        {"Min(1, 2)", 0},
    };
    for (const auto& [formula, value] : cases) {
        CAPTURE(formula);
        const Expression expression{formula};
        // The second pass meets the values that the first one left in the object and must agree
        // with it.
        for (int times = 0; times < 2; times++)
            CHECK(
                expression.Evaluate(
                    {{"L", 4}, {"l", 2.5}, {"R", 2}, {"P", 5}, {"PF", 100}, {"S", 3}, {"SF", 6}, {"C", 7}}) ==
                doctest::Approx(value));
    }
}

TEST_CASE("whole amounts are narrowed first, then halves go to the even neighbour") {
    const Expression chance{"0.25 + R*0.25"};
    // R = 5 gives 1.5 and R = 9 gives 2.5, and both become 2; R = -11 gives -2.5 and becomes -2.
    for (auto [r, amount] : {std::pair{1, 0}, {5, 2}, {9, 2}, {13, 4}, {-11, -2}})
        CHECK(chance.EvaluateToInt({{"R", r}}) == amount);

    const struct {
        const char* formula;
        // A float can't tell 0.50000000001 from 0.5, which then rounds to 0, and 2147483520 is the
        // largest float below 2^31. Finite values out of range stop at the nearer limit, but 10^39
        // is too big for a float and becomes infinite, which gives INT_MIN for either sign.
        int amount;
    } cases[] = {
        {"0.50000000001", 0},    {"16777217", 16777216},   {"2147483520", 2147483520},
        {"3000000000", INT_MAX}, {"-3000000000", INT_MIN}, {"10^39", INT_MIN},
        {"-10^39", INT_MIN},     {"1/0", INT_MIN},         {"0/0", 0},
    };
    for (const auto& [formula, amount] : cases) {
        CAPTURE(formula);
        CHECK(Expression(formula).EvaluateToInt() == amount);
    }
    // Evaluate goes through a float as well: 2^24 + 1 has none of its own and comes back as 2^24.
    CHECK(Expression("L").Evaluate({{"L", 16777217.0}}) == 16777216);
}

TEST_CASE("variables keep their value until the text changes") {
    Expression price{"60 * L"};
    // A variable without a value counts as 0.
    CHECK(price.Evaluate() == 0);
    CHECK(price.Evaluate({{"L", 3}, {"C", 9}}) == 180);
    CHECK(price.Evaluate() == 180);
    CHECK(Expression("60 * L").Evaluate() == 0);
    // A copy takes the text but not the remembered L = 3.
    CHECK(Expression(price).Evaluate() == 0);

    price.SetFormula("60 * L");
    // Setting the same text again keeps L = 3, and names are case-sensitive, so l does not replace
    // it: 60 * 3 = 180.
    CHECK(price.Evaluate({{"l", 5}}) == 180);
    price.SetFormula("61 * L");
    CHECK(price.Evaluate() == 0);
}

TEST_CASE("a formula that is copied over another one takes its place") {
    Expression price("L * 2");
    CHECK(price.EvaluateToInt({{"L", 4}}) == 8);
    Expression other("L * 3");
    // This replaces the text without SetFormula, after price was already evaluated with the old
    // one. The next call must follow the new text: 4 * 3 = 12, not 8.
    CopyFields(FieldTypeOf<Expression>(), &price, &other, {});
    CHECK(price.EvaluateToInt({{"L", 4}}) == 12);
}

TEST_CASE("later arguments win over earlier ones and over the saved ones") {
    Expression price{"60 * L"};
    price.SavedArguments = {{"L", 5}};
    CHECK(price.Evaluate() == 300);
    CHECK(price.Evaluate({{"L", 6}, {"L", 7}}) == 420);
    const std::vector<Expression::Arg> row{{"L", 1}}, caller{{"L", 2}};
    // The lists are applied from left to right and may be empty. Here caller comes last, so L = 2;
    // in the next line row does, so L = 1.
    CHECK(price.EvaluateLists({row, {}, caller}) == 120);
    CHECK(price.EvaluateListsToInt({caller, row}) == 60);
}

TEST_CASE("a formula may draw a number") {
    // Each draw returns its upper bound: 1 for rnd() without arguments and 5 for rnd(2, 5),
    // together 6.
    Random::Script highest([](double, double maximum) { return maximum; });
    CHECK(Expression("rnd() + rnd(2, 5)").Evaluate() == 6);
}

TEST_CASE("no text can harm the game") {
    const std::string open(100000, '('), minus(100000, '-');
    std::string powers = "2", nested = "1";
    for (int i = 0; i < 100000; i++) powers += "^1";
    for (int i = 0; i < 150; i++) nested = "lerp(L*L,L*L,L*L-" + nested + ")";
    // By plain arithmetic the minus signs, the powers and the closed brackets would give 1, 2 and
    // 1, so 0 shows that they were refused. The lerp chain is 0 anyway, as L is unset; it only has
    // to finish.
    for (const std::string& text : {open, minus + "1", powers, nested, open + "1" + std::string(100000, ')')})
        CHECK(Expression(text).Evaluate() == 0);

    // The fixed seed makes each run try the same texts.
    std::mt19937 draw(7);
    const std::vector<std::string> pieces{"L",     "12", ".5", "(",    ")",  "+",    "-",     "*",
                                          "/",     "^",  ",",  " ",    "e",  "min(", "ceil(", "rnd(",
                                          "lerp(", "PI", "x",  "\xD0", "1)", "L,"};
    int defined = 0;
    for (int i = 0; i < 20000; i++) {
        std::string text;
        for (unsigned length = draw() % 12; length > 0; length--) text += pieces[draw() % pieces.size()];
        const Expression expression(text);
        defined += expression.Evaluate({{"L", 3}}) != 0;
        // The amount isn't compared: infinite, undefined or huge results just have to convert
        // without a crash.
        expression.EvaluateToInt();
    }
    // Guards the loop itself: if nearly all the texts were refused, it would hardly test the
    // arithmetic.
    CHECK(defined > 500);
}
