#pragma once

#include <vector>

#include "sdk/Scripts/Bubbles/Bubble.h"

// Bubbles that are shown together on an arc.
class BubbleGroup : public Component {
public:
    // In the order of the arc; places may be empty.
    std::vector<Ref<Bubble>> bubbles;

    void Fields(FieldVisitor& fields) override;
    void UpdateLate() override;

    // Readable at every distance, and never mirrored.
    void UpdateScale(float zoom);
    // At once, or after seconds.
    void Hide(float time = 0);
    // For buttons that go as soon as something else in the town is pressed.
    void HideUnlessPressed();
    // From the last to the first.
    template <class T>
    std::vector<T*> GetBubbles() const {
        std::vector<T*> found;
        for (std::size_t i = bubbles.size(); i-- > 0;) {
            if (T* bubble = dynamic_cast<T*>(bubbles[i].Get())) found.push_back(bubble);
        }
        return found;
    }
};
