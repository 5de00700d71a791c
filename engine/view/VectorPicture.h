#pragma once

#include <memory>
#include <mutex>
#include <string>

#include "engine/base/Vector2.h"
#include "engine/view/Picture.h"

// A drawing from an SVG file, which can be turned into pixels at any size.
class VectorPicture {
public:
    // None when the file is missing or damaged. Only looks how large it is: most of the work waits for Draw,
    // which reports what else is wrong.
    static std::unique_ptr<VectorPicture> Load(const std::string& path);
    ~VectorPicture();

    // The size it was drawn for.
    Vector2 Size() const { return size; }
    // From any thread.
    Picture Draw(int width, int height) const;

private:
    VectorPicture(std::string path, std::string text, Vector2 size);

    const std::string path;
    const Vector2 size;
    // Two sizes of one drawing may be wanted at once, but its handle serves one thread at a time.
    mutable std::mutex drawing;
    mutable void* handle = nullptr;
    // What the handle is made from, when it is first needed.
    mutable std::string text;
};
