#pragma once

#include <string_view>

#include "engine/base/Event.h"
#include "engine/base/Vector2.h"

class Input;
class SceneObject;

// Brings the player's fingers to the widgets. What no widget takes is left for the world.
namespace Pointer {

// Where events come from; none after the game has ended.
void SetInput(Input* input);
// The frame's first phase.
void Step();

// Of the mouse or the first finger, in pixels from the bottom left.
Vector2 Position();
// Whether the finger is on a widget, or was pressed on one.
bool IsOverInterface(int finger = 0);
// The topmost widget at a point that catches pointers.
SceneObject* WidgetAt(Vector2 position);
// Gives it the typed letters; none deselects.
void Select(SceneObject* object);
SceneObject* Selected();

}  // namespace Pointer

namespace Keys {

// In this frame, by its name ("Escape" is also a phone's back key).
bool WasPressed(std::string_view key);

}  // namespace Keys
