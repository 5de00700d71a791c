#include "sdk/Scripts/Tools/JsonFormatter.h"

#include <vector>

std::optional<std::string> JsonFormatter::prettyPrint(std::string_view text) {
    enum class Level { Object, Array };
    std::vector<Level> open;
    std::string result;
    char quote = 0;
    bool isAfterKey = false;
    char previous = 0;

    auto isIn = [&](Level level) { return !open.empty() && open.back() == level; };
    auto breakLine = [&] { result += '\n'; };
    auto indent = [&] { result.append(open.size(), '\t'); };
    auto close = [&] {
        if (open.empty()) return false;
        open.pop_back();
        return true;
    };

    for (char c : text) {
        bool isQuote = (c == '"' || c == '\'') && previous != '\\';
        previous = c;
        if (quote || isQuote) {
            if (isQuote) quote = !quote ? c : quote == c ? 0 : quote;
            result += c;
            continue;
        }
        switch (c) {
            case ' ':
                break;
            case ':':
                result += ": ";
                isAfterKey = true;
                break;
            case '[':
                result += c;
                open.push_back(Level::Array);
                break;
            case ']':
                result += c;
                if (!close()) return std::nullopt;
                break;
            case '{':
                if (isAfterKey || isIn(Level::Object)) {
                    breakLine();
                    indent();
                }
                result += c;
                open.push_back(Level::Object);
                breakLine();
                indent();
                break;
            case '}':
                breakLine();
                if (!close()) return std::nullopt;
                indent();
                result += c;
                break;
            case ',':
                result += ", ";
                if (!isIn(Level::Array)) {
                    indent();
                    breakLine();
                    indent();
                    isAfterKey = false;
                }
                break;
            default:
                result += c;
        }
    }
    return result;
}
