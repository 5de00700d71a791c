#include "engine/view/TextureStore.h"

#include <algorithm>
#include <bit>
#include <cstdint>
#include <limits>
#include <tuple>

#include "engine/view/Screen.h"
#include "engine/view/Texture.h"

namespace {

constexpr std::int64_t mostBytes = 512 << 20;
// Of sizes that nobody waits for. Handing over more takes the graphics card too long for one frame.
constexpr std::size_t mostPixelsAFrame = 1 << 20;

// A size must be wanted in so many frames in a row before it is drawn: what a zoom passes isn't worth it.
constexpr int patience = 12, never = std::numeric_limits<int>::max();

// Of the authored size. What grows from nothing would stay a blur until the next size comes.
constexpr float leastStandIn = 0.5f;

// Larger pictures have a page of their own.
constexpr int longestShared = 1000;
constexpr int pageWidth = 2048;
// The first page is low, the next ones grow. They get higher than usual only for what comes all at once, as a
// new page takes its time.
constexpr int lowestPage = 128, usualPage = 1024, highestPage = 4096;

bool IsShared(const Picture& picture) {
    return std::max(picture.Width(), picture.Height()) <= longestShared;
}

}  // namespace

TextureStore::TextureStore(Screen& screen, bool mayLag)
    : screen(screen), mayLag(mayLag), workers(screen.HasOpenGL()) {}

const TextureStore::Copy& TextureStore::Find(const std::shared_ptr<Texture>& texture, float scale) {
    Entry& entry = entries[texture->Number()];
    int step = texture->StepFor(scale);
    auto found = entry.copies.find(step);
    if (found == entry.copies.end()) {
        if (!mayLag || entry.copies.empty()) {
            if (mayLag) step = std::max(step, texture->StepFor(leastStandIn));
            workers.Add({texture, step, true, {}});
            entry.texture = texture;
            found = entry.copies.emplace(step, Copy()).first;
        } else {
            Wish& wish = entry.wishes.try_emplace(step, Wish{frame + patience, frame}).first->second;
            if (wish.due != never && wish.last < frame - 1) wish.due = frame + patience;
            wish.last = frame;
            if (wish.due <= frame) {
                workers.Add({texture, step, false, {}});
                wish.due = never;
            }
            found = entry.copies.lower_bound(step);
            if (found == entry.copies.end()) --found;
        }
    }
    if (found->second.page) found->second.page->used = frame;
    return found->second;
}

void TextureStore::Complete() {
    workers.FinishUrgent();
    std::ranges::move(workers.TakeDone(), std::back_inserter(drawn));
    if (drawn.empty()) return;
    // High ones first fill the pages best. The rest makes every run fill them alike.
    std::ranges::sort(drawn, std::greater(), [](const TextureWorkers::Order& order) {
        return std::tuple(order.isUrgent, order.picture.Height(), order.texture->Number(), order.step);
    });
    std::size_t pixels = 0, smallPixels = 0;
    auto end = drawn.begin();
    for (; end != drawn.end() && (end->isUrgent || pixels < mostPixelsAFrame); ++end) {
        pixels += end->picture.Pixels().size();
        if (IsShared(end->picture)) smallPixels += end->picture.Pixels().size();
    }
    for (auto order = drawn.begin(); order != end; ++order) {
        Place(*order, smallPixels);
        if (IsShared(order->picture)) smallPixels -= order->picture.Pixels().size();
    }
    drawn.erase(drawn.begin(), end);
}

// `smallPixels`: of the small pictures that want a place now, this one included. What is seen together shall
// share a page.
void TextureStore::Place(const TextureWorkers::Order& order, std::size_t smallPixels) {
    auto entry = entries.find(order.texture->Number());
    if (entry == entries.end()) return;
    entry->second.wishes.erase(order.step);
    Copy& copy = entry->second.copies[order.step];
    if (copy.page) return;
    const Picture& picture = order.picture;
    std::optional<Rect> part;
    if (!IsShared(picture)) {
        copy.page = AddPage(TexturePage::SideFor(picture.Width()), TexturePage::SideFor(picture.Height()));
        part = copy.page->Add(picture);
    } else {
        if (open) part = open->Add(picture);
        if (!part) {
            int wanted = int(smallPixels * 5 / 4 / pageWidth);
            int next = open ? std::min(open->Height() * 2, usualPage) : lowestPage;
            int height = int(
                std::bit_ceil(unsigned(std::max({next, wanted, TexturePage::SideFor(picture.Height())}))));
            open = AddPage(pageWidth, std::min(height, highestPage));
            part = open->Add(picture);
        }
        copy.page = open;
    }
    copy.part = *part;
    copy.page->pictures++;
    copy.page->used = frame;
}

TexturePage* TextureStore::AddPage(int width, int height) {
    return pages.emplace_back(std::make_unique<TexturePage>(screen.Renderer(), width, height)).get();
}

void TextureStore::EndFrame() {
    frame++;
    std::int64_t bytes = 0;
    for (const auto& page : pages) bytes += page->Bytes();
    bool tooMany = bytes > mostBytes;
    if (!tooMany && frame % 256 != 0) return;
    for (auto entry = entries.begin(); entry != entries.end();) {
        bool isDead = entry->second.texture.expired();
        auto& copies = entry->second.copies;
        std::erase_if(copies, [&](const auto& sized) {
            TexturePage* page = sized.second.page;
            bool drop = isDead || (tooMany && page->used < frame - 120);
            if (drop) page->pictures--;
            return drop;
        });
        entry = copies.empty() ? entries.erase(entry) : std::next(entry);
    }
    if (open && open->pictures == 0) open = nullptr;
    std::erase_if(pages, [](const auto& page) { return page->pictures == 0; });
}
