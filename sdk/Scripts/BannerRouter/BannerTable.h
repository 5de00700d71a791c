#pragma once

#include <optional>
#include <string>
#include <vector>

// The games that the server wants to be shown.
struct BannerTable {
    struct Row {
        // Where the game can be had.
        std::string link;
        // The addresses of the banner and the icon.
        std::string art;
        std::string icon;
        // The version of both pictures.
        std::string checksum;
        std::string name;
        // How often it is shown beside others.
        std::string perc;
        std::string time;
    };

    // What the game can show without standing still: so many games, with names of so many letters.
    static constexpr std::size_t mostGames = 100;
    static constexpr std::size_t longestName = 100;

    // Lines of cells between tabs; the first one names the columns. None when it is something else.
    static std::optional<std::vector<Row>> Read(const std::string& text);
};
