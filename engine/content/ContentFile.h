#pragma once

#include <string>
#include <string_view>
#include <vector>

// One line of a content file with the lines indented below it: a key, and what follows it.
struct ContentNode {
    std::string key;
    // As written, without the blanks around it.
    std::string rest;
    int line = 0;
    // Set when an asset took it over from one in another file.
    const std::string* otherFile = nullptr;
    std::vector<ContentNode> children;

    // The rest as one text; quotes around it are taken off.
    std::string Text() const;
    // The rest in single values, parted by blanks; a quoted one may hold blanks.
    std::vector<std::string> Values() const;
};

// A text file of the content folder: keys and values, nested by indentation. "#" at the start of a line or
// after a blank begins a comment, unless it stands in quotes or begins a colour.
struct ContentFile {
    std::string name;
    std::vector<ContentNode> nodes;
    // Lines that can't be meant as they stand, with their place.
    std::vector<std::string> faults;

    static ContentFile Parse(std::string_view text, std::string name);
};
