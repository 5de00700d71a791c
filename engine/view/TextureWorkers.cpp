#include "engine/view/TextureWorkers.h"

#include <algorithm>
#include <utility>

#include "engine/view/Texture.h"

namespace {

Picture ForCard(const Picture& picture, bool premultiplied) {
    int width = picture.Width(), height = picture.Height();
    if (width == 0 || height == 0) return Picture(3, 3);
    Picture result(width + 2, height + 2);
    for (int y = 0; y < height + 2; y++) {
        for (int x = 0; x < width + 2; x++) {
            Pixel pixel = picture.At(std::clamp(x - 1, 0, width - 1), std::clamp(y - 1, 0, height - 1));
            auto times = [&](int part) { return std::uint8_t((part * pixel.a + 127) / 255); };
            if (premultiplied) pixel = {times(pixel.r), times(pixel.g), times(pixel.b), pixel.a};
            result.At(x, y) = pixel;
        }
    }
    return result;
}

}  // namespace

TextureWorkers::~TextureWorkers() {
    {
        std::lock_guard lock(mutex);
        isEnding = true;
        waiting.clear();
    }
    changed.notify_all();
    for (std::thread& thread : threads) thread.join();
}

void TextureWorkers::Add(Order order) {
    // The main thread has a core of its own.
    static const std::size_t most = std::clamp(std::thread::hardware_concurrency(), 2u, 8u) - 1;
    {
        std::lock_guard lock(mutex);
        if (order.isUrgent) {
            urgent++;
            waiting.push_front(std::move(order));
        } else {
            waiting.push_back(std::move(order));
        }
        if (waiting.size() > idle && threads.size() < most) threads.emplace_back([this] { Run(); });
    }
    changed.notify_one();
}

void TextureWorkers::FinishUrgent() {
    std::unique_lock lock(mutex);
    while (urgent > 0) {
        if (!waiting.empty() && waiting.front().isUrgent) {
            DrawNext(lock);
        } else {
            changed.wait(lock);
        }
    }
}

std::vector<TextureWorkers::Order> TextureWorkers::TakeDone() {
    std::lock_guard lock(mutex);
    return std::exchange(done, {});
}

void TextureWorkers::Run() {
    std::unique_lock lock(mutex);
    while (!isEnding) {
        if (!waiting.empty()) {
            DrawNext(lock);
            continue;
        }
        idle++;
        changed.wait(lock);
        idle--;
    }
}

void TextureWorkers::DrawNext(std::unique_lock<std::mutex>& lock) {
    Order order = std::move(waiting.front());
    waiting.pop_front();
    lock.unlock();
    order.picture = ForCard(order.texture->Pixels(order.step), premultiplies);
    lock.lock();
    if (order.isUrgent && --urgent == 0) changed.notify_all();
    done.push_back(std::move(order));
}
