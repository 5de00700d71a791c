#include "engine/view/TextureWorkers.h"

#include <algorithm>
#include <utility>

#include "engine/view/Texture.h"

namespace {

void Premultiply(Picture& picture) {
    for (Pixel& pixel : picture.Pixels()) {
        auto times = [&](int part) { return std::uint8_t((part * pixel.a + 127) / 255); };
        pixel = {times(pixel.r), times(pixel.g), times(pixel.b), pixel.a};
    }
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
    if (!order.texture->IsDrawing()) {
        // Letters are made sooner than handed over.
        Draw(order);
        std::lock_guard lock(mutex);
        done.push_back(std::move(order));
        return;
    }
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

void TextureWorkers::Draw(Order& order) const {
    order.picture = order.texture->Pixels(order.step);
    if (premultiplies) Premultiply(order.picture);
}

void TextureWorkers::DrawNext(std::unique_lock<std::mutex>& lock) {
    Order order = std::move(waiting.front());
    waiting.pop_front();
    lock.unlock();
    Draw(order);
    lock.lock();
    if (order.isUrgent && --urgent == 0) changed.notify_all();
    done.push_back(std::move(order));
}
