#include "sdk/Scripts/Tools/Cast.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/JsonObject.h"

namespace {

using Kind = LooseValue::Kind;

std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view spaces = " \t\n\v\f\r";
    std::size_t first = text.find_first_not_of(spaces);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(spaces) - first + 1);
}

// `word` in lower case.
bool IsWord(std::string_view text, std::string_view word) {
    if (text.size() != word.size()) return false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if ((text[i] | 0x20) != word[i]) return false;
    }
    return true;
}

// A member's name, several names separated by commas, or a number.
bool ParseEnumeration(std::string_view text, const EnumType& type, std::int64_t& result) {
    text = Trimmed(text);
    if (text.empty()) return false;
    if (text[0] == '-' || text[0] == '+' || (text[0] >= '0' && text[0] <= '9')) {
        std::optional<std::int64_t> number = ParseInteger(text);
        if (!number || type.Narrow(*number) != *number) return false;
        result = *number;
        return true;
    }
    std::int64_t combined = 0;
    while (true) {
        std::size_t comma = text.find(',');
        std::optional<std::int64_t> member = type.ValueOf(Trimmed(text.substr(0, comma)));
        if (!member) return false;
        combined |= *member;
        if (comma == std::string_view::npos) break;
        text.remove_prefix(comma + 1);
    }
    result = combined;
    return true;
}

}  // namespace

bool LooseCast::ToBoolean(const LooseValue& value, bool& result) {
    switch (value.GetKind()) {
        case Kind::Boolean:
            result = value.AsBoolean();
            return true;
        case Kind::Integer:
        case Kind::Unsigned:
        case Kind::Enumeration:
            result = value.AsInteger() != 0;
            return true;
        case Kind::Double:
        case Kind::Float:
            result = value.AsNumber() != 0;
            return true;
        case Kind::ShortText:
        case Kind::LongText: {
            std::string_view text = Trimmed(value.AsText());
            if (!IsWord(text, "true") && !IsWord(text, "false")) return false;
            result = IsWord(text, "true");
            return true;
        }
        default:
            return false;
    }
}

bool LooseCast::ToInteger(const LooseValue& value, std::int64_t lowest, std::uint64_t highest,
                          std::int64_t& result) {
    std::int64_t number;
    switch (value.GetKind()) {
        case Kind::Boolean:
            number = value.AsBoolean();
            break;
        case Kind::Integer:
        case Kind::Enumeration:
            number = value.AsInteger();
            break;
        case Kind::Unsigned:
            if (std::uint64_t(value.AsInteger()) > highest) return false;
            result = value.AsInteger();
            return true;
        case Kind::Double:
        case Kind::Float: {
            std::optional<std::int64_t> rounded =
                RoundChecked(value.AsNumber(), Rounding::Even, std::numeric_limits<std::int64_t>::min(),
                             std::numeric_limits<std::int64_t>::max());
            if (!rounded) return false;
            number = *rounded;
            break;
        }
        case Kind::ShortText:
        case Kind::LongText: {
            std::optional<std::int64_t> parsed = ParseInteger(value.AsText());
            if (!parsed) return false;
            number = *parsed;
            break;
        }
        default:
            return false;
    }
    if (number < lowest || (number > 0 && std::uint64_t(number) > highest)) return false;
    result = number;
    return true;
}

bool LooseCast::ToNumber(const LooseValue& value, double& result) {
    switch (value.GetKind()) {
        case Kind::Boolean:
            result = value.AsBoolean();
            return true;
        case Kind::Integer:
        case Kind::Enumeration:
            result = double(value.AsInteger());
            return true;
        case Kind::Unsigned:
            result = double(std::uint64_t(value.AsInteger()));
            return true;
        case Kind::Double:
        case Kind::Float:
            result = value.AsNumber();
            return true;
        case Kind::ShortText:
        case Kind::LongText: {
            std::optional<double> parsed = ParseNumber(value.AsText());
            if (!parsed) return false;
            result = *parsed;
            return true;
        }
        default:
            return false;
    }
}

bool LooseCast::ToFloat(const LooseValue& value, float& result) {
    if (value.GetKind() == Kind::Integer) {
        result = float(value.AsInteger());
        return true;
    }
    double number;
    if (!ToNumber(value, number)) return false;
    // A text that names a number beyond the float's range is damaged; a computed number may be infinite.
    bool isTooLarge = float(number) - float(number) != 0 && number - number == 0;
    if (value.IsText() && isTooLarge) return false;
    result = float(number);
    return true;
}

bool LooseCast::ToText(const LooseValue& value, std::string& result) {
    char number[32];
    switch (value.GetKind()) {
        case Kind::Boolean:
            result = value.AsBoolean() ? "True" : "False";
            return true;
        case Kind::Enumeration:
            result = value.AsEnumeration()->NameOf(value.AsInteger());
            if (!result.empty()) return true;
            [[fallthrough]];
        case Kind::Integer:
            result.assign(number, WriteInteger(number, value.AsInteger()));
            return true;
        case Kind::Unsigned:
            result.assign(number, WriteUnsigned(number, std::uint64_t(value.AsInteger())));
            return true;
        case Kind::Double:
            result = FormatNumber(value.AsNumber());
            return true;
        case Kind::Float:
            result = FormatNumber(float(value.AsNumber()));
            return true;
        case Kind::ShortText:
        case Kind::LongText:
            result = value.AsText();
            return true;
        default:
            return false;
    }
}

bool LooseCast::ToEnumeration(const LooseValue& value, const EnumType& type, std::int64_t& result) {
    switch (value.GetKind()) {
        case Kind::Boolean:
            result = value.AsBoolean();
            return true;
        case Kind::Integer:
        case Kind::Unsigned:
        case Kind::Enumeration:
            result = type.Narrow(value.AsInteger());
            return true;
        case Kind::ShortText:
        case Kind::LongText:
            return ParseEnumeration(value.AsText(), type, result);
        default:
            return false;
    }
}

bool LooseCast::ToObject(const LooseValue& value, JsonObject& result) {
    if (value.GetKind() != Kind::Object) return false;
    result = value.AsObject();
    return true;
}

bool LooseCast::ToArray(const LooseValue& value, JsonArray& result) {
    if (value.GetKind() != Kind::Array) return false;
    result = value.AsArray();
    return true;
}

bool LooseCast::IsEnumeration(const LooseValue& value, const EnumType& type) {
    return value.AsEnumeration() == &type;
}

void LooseCast::WarnUnableToConvert(const LooseValue& value, const std::type_info& target) {
    Log::Warning("Unable to convert from" + value.GetClassName() + " to " + ClassNameOf(target));
}

LooseValue Extensions::Cast(const LooseValue& value, const CastType& type, const LooseValue& fallback) {
    LooseValue result;
    return type.convert(value, result) ? result : fallback;
}
