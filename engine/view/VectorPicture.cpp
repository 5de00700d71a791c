#include "engine/view/VectorPicture.h"

#include <librsvg/rsvg.h>

VectorPicture::VectorPicture(void* handle) : handle(handle), size(100, 100) {
    double width = 0, height = 0;
    if (rsvg_handle_get_intrinsic_size_in_pixels(RSVG_HANDLE(handle), &width, &height)) {
        size = {float(width), float(height)};
        return;
    }
    gboolean hasWidth, hasHeight, hasBox;
    RsvgLength ignoredWidth, ignoredHeight;
    RsvgRectangle box;
    rsvg_handle_get_intrinsic_dimensions(RSVG_HANDLE(handle), &hasWidth, &ignoredWidth, &hasHeight,
                                         &ignoredHeight, &hasBox, &box);
    if (hasBox) size = {float(box.width), float(box.height)};
}

VectorPicture::~VectorPicture() {
    g_object_unref(handle);
}

std::unique_ptr<VectorPicture> VectorPicture::Load(const std::string& path) {
    RsvgHandle* handle = rsvg_handle_new_from_file(path.c_str(), nullptr);
    return std::unique_ptr<VectorPicture>(handle ? new VectorPicture(handle) : nullptr);
}

Picture VectorPicture::Draw(int width, int height) const {
    Picture result(width, height);
    if (width <= 0 || height <= 0) return result;
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
    cairo_t* canvas = cairo_create(surface);
    // The drawing fills the picture even where rounding changed its proportions by a hair.
    cairo_scale(canvas, width / double(size.x), height / double(size.y));
    RsvgRectangle area{0, 0, size.x, size.y};
    {
        std::lock_guard lock(drawing);
        rsvg_handle_render_document(RSVG_HANDLE(handle), canvas, &area, nullptr);
    }
    cairo_destroy(canvas);
    cairo_surface_flush(surface);
    const unsigned char* bytes = cairo_image_surface_get_data(surface);
    int stride = cairo_image_surface_get_stride(surface);
    for (int y = 0; bytes && y < height; y++) {
        auto* row = reinterpret_cast<const std::uint32_t*>(bytes + std::ptrdiff_t(y) * stride);
        for (int x = 0; x < width; x++) {
            std::uint32_t alpha = row[x] >> 24;
            if (alpha == 0) continue;
            auto part = [&](int shift) {
                return std::uint8_t(((row[x] >> shift & 255) * 255 + alpha / 2) / alpha);
            };
            result.At(x, y) = {part(16), part(8), part(0), std::uint8_t(alpha)};
        }
    }
    cairo_surface_destroy(surface);
    return result;
}
