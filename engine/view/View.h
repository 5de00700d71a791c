#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vector2.h"

class Camera;
class Painter;
class Renderer;

// Everything that is seen of the world. Without a painter the same size and cameras hold, only the picture is
// missing.
namespace View {

// Of the picture, in pixels.
Vector2 Size();
void SetSize(Vector2 size);
// What is so many pixels on a screen 720 high: a reach around a finger grows with what is shown.
float Scaled(float pixels);
// How fine the screen is. 96 when no display tells.
float DotsPerInch();
void SetDotsPerInch(float value);

// Where frames are drawn from now on; none draws nothing, and all else goes on as before.
void SetPainter(Painter* painter);
void DrawFrame();

// For cameras and renderers that come and go.
void Add(Camera* camera);
void Remove(Camera* camera);
const std::vector<Ref<Camera>>& Cameras();
void Add(Renderer* renderer);
void Remove(Renderer* renderer);

}  // namespace View
