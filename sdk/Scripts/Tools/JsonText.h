#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "sdk/Scripts/Tools/LooseValue.h"

// A text that must not be taken for what it holds: a damaged number or escape, an array that never ends,
// or nesting deeper than 256.
class JsonError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// The text form of loose values, which devices and servers store. It is a dialect: commas are optional,
// unknown escapes vanish, a malformed object or array reads as null.
namespace JsonText {

// Compact: no blanks outside texts, everything beyond plain ASCII escaped.
std::string Serialize(const LooseValue& value);
// The first value of the text; whatever follows it is ignored.
LooseValue Deserialize(std::string_view text);

}  // namespace JsonText
