#include "engine/view/VectorPicture.h"

#include <librsvg/rsvg.h>

#include <bit>
#include <cstdint>
#include <pugixml.hpp>
#include <utility>

#include "engine/base/Log.h"
#include "engine/device/WholeFile.h"

VectorPicture::VectorPicture(std::string path, std::string text, Vector2 size)
    : path(std::move(path)), size(size), text(std::move(text)) {}

VectorPicture::~VectorPicture() {
    if (handle) g_object_unref(handle);
}

std::unique_ptr<VectorPicture> VectorPicture::Load(const std::string& path) {
    std::string text = WholeFile::Read(path).value_or("");
    pugi::xml_document document;
    if (!document.load_buffer(text.data(), text.size())) return nullptr;
    const pugi::xml_node root = document.child("svg");
    const Vector2 size(root.attribute("width").as_float(), root.attribute("height").as_float());
    if (!(size.x > 0 && size.y > 0)) return nullptr;
    return std::unique_ptr<VectorPicture>(new VectorPicture(path, std::move(text), size));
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
        if (!text.empty()) {
            auto* data = reinterpret_cast<const guint8*>(text.data());
            GError* error = nullptr;
            handle = rsvg_handle_new_from_data(data, text.size(), &error);
            if (!handle) Log::Error("Can't draw the picture " + path + ": " + error->message);
            g_clear_error(&error);
            text.clear();
        }
        if (handle) rsvg_handle_render_document(RSVG_HANDLE(handle), canvas, &area, nullptr);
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
