#include "sdk/Scripts/Tools/Cast.h"

#include "engine/base/ClassInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/JsonObject.h"

namespace {

using Kind = LooseValue::Kind;

// A member's name, several names separated by commas, or a number.
bool ParseEnumeration(std::string_view text, const EnumType& type, std::int64_t& result) {
    if (text.empty()) return false;
    if (text[0] == '-' || text[0] == '+' || (text[0] >= '0' && text[0] <= '9')) {
        std::optional<std::int64_t> number = ParseInteger(text);
        if (!number || type.Narrow(*number) != *number) return false;
        result = *number;
        return true;
    }
    std::int64_t combined = 0;
    for (const std::string& name : Text::Split(text, ',')) {
        std::optional<std::int64_t> member = type.ValueOf(Text::Trimmed(name));
        if (!member) return false;
        combined |= *member;
    }
    result = combined;
    return true;
}

}  // namespace

bool LooseCast::ToBoolean(const LooseValue& value, bool& result) {
    if (value.IsText()) {
        std::string word = Text::Lower(Text::Trimmed(value.AsText()));
        if (word != "true" && word != "false") return false;
        result = word == "true";
        return true;
    }
    double number;
    if (!ToNumber(value, number)) return false;
    result = number != 0;
    return true;
}

bool LooseCast::ToInteger(const LooseValue& value, std::int64_t lowest, std::uint64_t highest,
                          std::int64_t& result) {
    std::optional<std::int64_t> number;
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
        case Kind::Float:
            number = RoundChecked(value.AsNumber(), Rounding::Even, std::numeric_limits<std::int64_t>::min(),
                                  std::numeric_limits<std::int64_t>::max());
            break;
        case Kind::ShortText:
        case Kind::LongText:
            number = ParseInteger(value.AsText());
            break;
        default:
            return false;
    }
    if (!number || *number < lowest || (*number > 0 && std::uint64_t(*number) > highest)) return false;
    result = *number;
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
    switch (value.GetKind()) {
        case Kind::Boolean:
            result = value.AsBoolean() ? "True" : "False";
            return true;
        case Kind::Enumeration:
            result = value.AsEnumeration()->NameOf(value.AsInteger());
            if (!result.empty()) return true;
            [[fallthrough]];
        case Kind::Integer:
            result = std::to_string(value.AsInteger());
            return true;
        case Kind::Unsigned:
            result = std::to_string(std::uint64_t(value.AsInteger()));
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
            return ParseEnumeration(Text::Trimmed(value.AsText()), type, result);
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

void LooseCast::WarnUnableToConvert(const LooseValue& value, const std::type_info& target) {
    Log::Warning("Unable to convert from" + value.GetClassName() + " to " + Classes::Get(target).name);
}

LooseValue Extensions::Cast(const LooseValue& value, const CastType& type, const LooseValue& fallback) {
    LooseValue result;
    return type.convert(value, result) ? result : fallback;
}
