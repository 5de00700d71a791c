#pragma once

// Ways from `start` to `end` while `value` runs from 0 to 1.
namespace Easing {

using EaseFunction = float (*)(float start, float end, float value);

// Alone among them it holds `value` between 0 and 1.
float linear(float start, float end, float value);
float easeOutCubic(float start, float end, float value);
float easeInOutCubic(float start, float end, float value);
float easeInOutSine(float start, float end, float value);
float easeInOutCirc(float start, float end, float value);
float easeOutBounce(float start, float end, float value);
// These two swing a little beyond both ends.
float easeInOutBack(float start, float end, float value);
float easeInOutElastic(float start, float end, float value);

}  // namespace Easing
