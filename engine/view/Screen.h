#pragma once

#include <string>

#include "engine/view/Picture.h"

struct SDL_Renderer;
struct SDL_Window;

// What the player looks at: a window, or a picture in memory that gets the very same pixels.
class Screen {
public:
    // Without `window`, or on a machine without a display, nothing appears but everything is drawn. A window
    // is never larger than the display, nor too small to be found.
    Screen(const std::string& title, int width, int height, bool window);
    ~Screen();
    Screen(const Screen&) = delete;
    Screen& operator=(const Screen&) = delete;

    // In pixels; a player may change it at any time between two frames.
    int Width() const;
    int Height() const;
    bool HasWindow() const { return hasWindow; }
    // 0 when the display doesn't tell, or there is none.
    float DotsPerInch() const;

    // What has been drawn in this frame. To be called before `Present`.
    Picture Read() const;
    // The same as a PNG file.
    bool SavePicture(const std::string& path) const;
    // Shows the frame, and waits for the display's next one when there is a window.
    void Present();

    // For the painter.
    SDL_Renderer* Renderer() const { return renderer; }
    // False for the slow renderer that serves machines without OpenGL.
    bool HasOpenGL() const { return hasOpenGL; }

private:
    bool Open(const std::string& title, int width, int height, const char* driver);

    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    bool hasWindow = false;
    bool hasOpenGL = false;
    unsigned long long presented = 0;
};
