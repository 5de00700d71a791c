#pragma once

#include <utility>

#include "engine/base/Fields.h"

// What all pairs have in common.
struct _Pair {};

// Two values set in content, mostly a range from Left to Right.
template <class T>
struct Pair : _Pair {
    T Left{};
    T Right{};

    Pair() = default;
    Pair(T _left, T _right) : Left(std::move(_left)), Right(std::move(_right)) {}

    bool operator==(const Pair& other) const { return Left == other.Left && Right == other.Right; }
    void Fields(FieldVisitor& fields) { fields("Left", Left)("Right", Right); }
};

struct IntPair : Pair<int> {
    using Pair::Pair;
};

struct FloatPair : Pair<float> {
    using Pair::Pair;
};
