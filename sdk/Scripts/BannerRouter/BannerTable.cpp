#include "sdk/Scripts/BannerRouter/BannerTable.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

namespace {

std::vector<std::string> Cells(const std::string& line) {
    std::vector<std::string> cells = Text::Split(line, '\t');
    for (std::string& cell : cells) cell = Text::Trim(cell);
    return cells;
}

}  // namespace

std::optional<std::vector<BannerTable::Row>> BannerTable::Read(const std::string& text) {
    std::vector<std::string> lines = Text::Split(text, '\n');
    // One more names the columns.
    if (lines.size() > mostGames + 1) lines.resize(mostGames + 1);
    const std::vector<std::string> header = Cells(Text::Lower(lines.front()));
    for (const char* needed : {"link", "art", "checksum", "name"}) {
        if (!Extensions::Contains(header, needed)) return {};
    }
    std::vector<Row> rows;
    for (std::size_t i = 1; i < lines.size(); ++i) {
        const std::vector<std::string> cells = Cells(lines[i]);
        if (cells.size() != header.size()) {
            const bool isEmpty = std::ranges::all_of(cells, &std::string::empty);
            if (!isEmpty) Log::Error("error parcing " + Text::Join(cells, "|") + "|");
            continue;
        }
        auto cell = [&](const char* column) {
            auto place = std::ranges::find(header, column);
            return place == header.end() ? std::string() : cells[std::size_t(place - header.begin())];
        };
        if (Text::ToUtf16(cell("name")).size() > longestName) continue;
        rows.push_back({cell("link"), cell("art"), cell("icon"), cell("checksum"), cell("name"), cell("perc"),
                        cell("time")});
    }
    return rows;
}
