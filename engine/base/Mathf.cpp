#include "engine/base/Mathf.h"

float Mathf::SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime,
                        float maximumSpeed) {
    if (deltaTime <= 0) return current;
    smoothTime = std::max(0.0001f, smoothTime);
    float omega = 2 / smoothTime;
    float x = omega * deltaTime;
    float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    float maximumChange = maximumSpeed * smoothTime;
    float change = Clamp(current - target, -maximumChange, maximumChange);
    float reachable = current - change;
    float step = (velocity + omega * change) * deltaTime;
    velocity = (velocity - omega * step) * decay;
    float result = reachable + (change + step) * decay;
    if ((target > current) == (result > target)) {
        result = target;
        velocity = 0;
    }
    return result;
}
