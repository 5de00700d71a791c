#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Vector2.h"

class Input;
class SceneObject;
struct PointerEvent;
struct RaycastResult;

// Brings the player's fingers to the widgets. The world reads Fingers, and asks IsOverInterface when one
// comes down: what lies on a widget isn't meant for it. Positions are pixels from the bottom left.
namespace Pointer {

// Where events come from; none after the game has ended.
void SetInput(Input* input);
// The frame's first phase.
void Step();

// Of the mouse, or of the finger that has been down the longest.
Vector2 Position();
struct Finger {
    int finger;
    Vector2 position;
};
// Those that are down, the first pressed first. The mouse is finger 0 while its button is held.
std::vector<Finger> Fingers();
// The one that has been down the longest; -1 when none is.
int FirstFinger();
// Of the mouse wheel in this frame, where it lay on no widget.
float Scroll();

// All widgets that catch pointers at this point, the topmost first.
std::vector<RaycastResult> Raycast(const PointerEvent& event);
SceneObject* WidgetAt(Vector2 position);
bool IsOverInterface(int finger = 0);

// Gives it the typed letters; none deselects.
void Select(SceneObject* object);
SceneObject* Selected();

}  // namespace Pointer

// Keys by their names; "Escape" is also a phone's back key. What goes to a field that the player types into
// is left out.
namespace Keys {

// In this frame.
bool WasPressed(std::string_view key);

}  // namespace Keys
