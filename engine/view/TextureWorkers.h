#pragma once

#include <condition_variable>
#include <cstddef>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/view/Picture.h"

class Texture;

// Makes the pixels that the graphics card gets, beside the main thread.
class TextureWorkers {
public:
    struct Order {
        std::shared_ptr<const Texture> texture;
        int step = 0;
        // The frame can't be shown without it.
        bool isUrgent = false;
        // The answer.
        Picture picture;
    };

    // Premultiplied colours keep soft edges free of dark or bright fringes. Without OpenGL they can't be
    // blended.
    explicit TextureWorkers(bool premultiplies) : premultiplies(premultiplies) {}
    TextureWorkers(const TextureWorkers&) = delete;
    TextureWorkers& operator=(const TextureWorkers&) = delete;
    // What has begun is finished, the rest is dropped.
    ~TextureWorkers();

    void Add(Order order);
    // Returns when nothing urgent is left. The caller helps, so it never takes longer than drawing alone.
    void FinishUrgent();
    // What is done, in any order.
    std::vector<Order> TakeDone();

private:
    void Run();
    void Draw(Order& order) const;
    void DrawNext(std::unique_lock<std::mutex>& lock);

    const bool premultiplies;
    std::mutex mutex;
    std::condition_variable changed;
    // Urgent ones stand in front.
    std::deque<Order> waiting;
    std::vector<Order> done;
    int urgent = 0;
    std::size_t idle = 0;
    bool isEnding = false;
    std::vector<std::thread> threads;
};
