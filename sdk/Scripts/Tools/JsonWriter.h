#pragma once

#include <string>

#include "sdk/Scripts/Tools/JsonNodes.h"

// Writes loose values as compact JSON text.
class JsonWriter {
public:
    JsonWriter() = default;
    JsonWriter(const JsonWriter&) = delete;
    ~JsonWriter();

    void Write(const LooseValue& value);
    std::string Take() const { return {begin, out}; }

private:
    void WriteText(const LooseValue& text);
    template <class Number>
    void WriteFraction(Number value);
    // Writes one character that can't stand in the text as it is; answers how many bytes of the text it took.
    std::size_t WriteEscaped(const char* at, std::size_t left);
    void WriteUnit(unsigned unit);

    void Reserve(std::size_t more) {
        if (std::size_t(limit - out) < more) Grow(more);
    }
    void Grow(std::size_t more);

    char* begin = nullptr;
    char* out = nullptr;
    char* limit = nullptr;
};
