#include "engine/view/VectorPicture.h"

#include <librsvg/rsvg.h>

#include <bit>
#include <cstdint>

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
    auto* bytes = reinterpret_cast<unsigned char*>(result.Pixels().data());
    cairo_surface_t* surface =
        cairo_image_surface_create_for_data(bytes, CAIRO_FORMAT_ARGB32, width, height, width * 4);
    cairo_t* canvas = cairo_create(surface);
    // The drawing fills the picture even where rounding changed its proportions by a hair.
    cairo_scale(canvas, width / double(size.x), height / double(size.y));
    RsvgRectangle area{0, 0, size.x, size.y};
    {
        std::lock_guard lock(drawing);
        rsvg_handle_render_document(RSVG_HANDLE(handle), canvas, &area, nullptr);
    }
    cairo_destroy(canvas);
    cairo_surface_destroy(surface);
    // It wrote whole numbers with premultiplied colours.
    for (Pixel& pixel : result.Pixels()) {
        std::uint32_t drawn = std::bit_cast<std::uint32_t>(pixel);
        std::uint32_t alpha = drawn >> 24;
        if (alpha == 0) continue;
        auto part = [&](int shift) {
            return std::uint8_t(((drawn >> shift & 255) * 255 + alpha / 2) / alpha);
        };
        pixel = {part(16), part(8), part(0), std::uint8_t(alpha)};
    }
    return result;
}
