#pragma once

#include <string_view>

#include "sdk/Scripts/Tools/JsonNodes.h"

// Reads one value of a JSON text in one pass. Values that are not finished yet wait on a stack of their own,
// from which a closed object or array takes all its members at once.
class JsonReader {
public:
    explicit JsonReader(std::string_view text) : at(text.data()), end(text.data() + text.size()) {}
    JsonReader(const JsonReader&) = delete;
    ~JsonReader();

    LooseValue Read();

private:
    void ReadValue();
    void ReadObject();
    void ReadArray();
    void ReadText();
    void ReadEscapedText(const char* start);
    void ReadNumber();
    void ReadOddNumber(const char* start);
    // True, false or null; anything else is no value and leaves the stack alone.
    bool ReadWord();
    // A closing bracket, comma or word where it doesn't belong is used up by looking at it; everything else
    // stays. False when nothing is there, or a word without meaning.
    bool SkipStray();
    void SkipSpaces();
    char32_t ReadHexUnit();

    void Enter();
    void Abandon(std::size_t start);
    void Push(std::uint64_t first, std::uint64_t second);
    void PushNull() { Push(0, 0); }
    void PushText(std::string_view text);
    void DropTo(std::size_t count);

    const char* at;
    const char* end;
    int depth = 0;
    LooseValue* stack = nullptr;
    std::size_t count = 0;
    std::size_t capacity = 0;
};
