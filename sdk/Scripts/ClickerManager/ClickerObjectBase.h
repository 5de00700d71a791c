#pragma once

#include <string>

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"

class BoxCollider;

// Something small on the map that pops in, is tapped, bounces and vanishes in a puff.
class ClickerObjectBase : public Component {
public:
    Ref<BoxCollider> cldr;

    // An effect of the pool "particles", such as "Puff" or "Confetti"; it goes back by itself after 4
    // seconds.
    static SceneObject* PlayPuff(const Vector3& position, const std::string& effect = "Puff");
    SceneObject* PlayPuff() const;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Init() { OnInit(); }
    virtual void OnInit();
    virtual void OnCollected();
    // Makes the parts that the object lacks.
    virtual void Reset();

    bool IsClickable() const { return isClickable; }
    void SetIsClickable(bool value);
    // Back to the pool at once.
    void Despawn() { DespawnIn(0); }

protected:
    // The last part of OnCollected: a puff after a while, then the object goes.
    void Vanish(float puffAfter, float goneAfter);
    void DespawnIn(float seconds);

    Vector3 initialScale{1, 1, 1};

private:
    void MakeWay();

    bool isClickable = true;
};
