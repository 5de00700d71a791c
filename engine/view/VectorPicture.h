#pragma once

#include <memory>
#include <string>

#include "engine/base/Vector2.h"
#include "engine/view/Picture.h"

// A drawing from an SVG file, which can be turned into pixels at any size.
class VectorPicture {
public:
    // None when the file is missing or damaged.
    static std::unique_ptr<VectorPicture> Load(const std::string& path);
    ~VectorPicture();

    // The size it was drawn for.
    Vector2 Size() const { return size; }
    Picture Draw(int width, int height) const;

private:
    explicit VectorPicture(void* handle);

    void* handle;
    Vector2 size;
};
