/*
 * Turns the text of a content file into a tree of nodes. Parse goes line by line: it cuts off the
 * comment, measures the indentation and hangs the node below the line it belongs to, which a stack
 * of levels keeps track of. Faults are collected beside the nodes and stop nothing. What follows a
 * key stays as written until Text or Values takes it apart.
 */
#include "engine/content/ContentFile.h"

#include <algorithm>

#include "engine/base/Color.h"
#include "engine/base/Text.h"

namespace {

bool BeginsWithColor(std::string_view text) {
    return Color::Parse(text.substr(0, text.find(' '))).has_value();
}

// `quoted` answers whether a quote is still open at the end. A backslash skips the next character
// inside quotes only, so \" doesn't close them. In "tint #b0a090 # warm" the first # begins a
// colour and stays; the second cuts the line.
std::string_view WithoutComment(std::string_view line, bool& quoted) {
    quoted = false;
    for (std::size_t i = 0; i < line.size(); ++i) {
        if (line[i] == '\\' && quoted) {
            ++i;
        } else if (line[i] == '"') {
            quoted = !quoted;
        } else if (line[i] == '#' && !quoted && (i == 0 || line[i - 1] == ' ') &&
                   !BeginsWithColor(line.substr(i))) {
            return line.substr(0, i);
        }
    }
    return line;
}

// Reads a quoted text from its opening quote on and moves behind the closing one.
std::string ReadQuoted(std::string_view text, std::size_t& position) {
    std::string value;
    for (++position; position < text.size() && text[position] != '"'; ++position) {
        char c = text[position];
        if (c == '\\' && position + 1 < text.size()) {
            c = text[++position];
            if (c == 'n') c = '\n';
        }
        value += c;
    }
    // Without a closing quote this ends one past the text's size, so callers have to compare with
    // < and not with !=.
    ++position;
    return value;
}

}  // namespace

std::string ContentNode::Text() const {
    if (rest.empty() || rest[0] != '"') return rest;
    std::size_t position = 0;
    return ReadQuoted(rest, position);
}

std::vector<std::string> ContentNode::Values() const {
    std::vector<std::string> values;
    std::size_t position = 0;
    while (position < rest.size()) {
        if (rest[position] == ' ') {
            ++position;
        } else if (rest[position] == '"') {
            values.push_back(ReadQuoted(rest, position));
        } else {
            std::size_t end = std::min(rest.find(' ', position), rest.size());
            values.push_back(rest.substr(position, end - position));
            position = end;
        }
    }
    return values;
}

ContentFile ContentFile::Parse(std::string_view text, std::string name) {
    ContentFile file{std::move(name), {}, {}};
    struct Level {
        std::size_t indentation;
        std::vector<ContentNode>* nodes;
    };
    // Each line leaves a level for its children, one deeper than itself until the first child sets
    // the true indentation. With indentations 0, 4, 8, 4 the last line pops the children of the 8
    // and of the first 4, and lands beside that 4. The popping also keeps pointers valid:
    // push_back may move the nodes whose children the deeper levels point to.
    std::vector<Level> levels{{0, &file.nodes}};
    int number = 0;
    for (std::size_t start = 0; start < text.size();) {
        std::size_t end = std::min(text.find('\n', start), text.size());
        bool isQuoteOpen = false;
        std::string_view line = WithoutComment(text.substr(start, end - start), isQuoteOpen);
        start = end + 1;
        ++number;
        std::size_t indentation = line.find_first_not_of(' ');
        std::string content = ::Text::Trim(line);
        if (content.empty()) continue;
        auto fault = [&](const char* message) {
            file.faults.push_back(file.name + ":" + std::to_string(number) + ": " + message);
        };
        if (line[indentation] == '\t') fault("Lines are indented with blanks, not with tabs");
        if (isQuoteOpen) fault("A quote isn't closed");

        while (levels.size() > 1 && indentation <= levels[levels.size() - 2].indentation) levels.pop_back();
        Level& level = levels.back();
        if (level.nodes->empty()) level.indentation = indentation;
        if (level.indentation != indentation) fault("This line is indented unlike those beside it");
        std::size_t keyEnd = std::min(content.find(' '), content.size());
        level.nodes->push_back(
            {content.substr(0, keyEnd), ::Text::Trim(std::string_view(content).substr(keyEnd)), number});
        levels.push_back({indentation + 1, &level.nodes->back().children});
    }
    return file;
}
