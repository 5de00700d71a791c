#pragma once

#include "engine/base/Log.h"
#include "sdk/Scripts/User/PlayerStored.h"

// A part whose subsystem isn't built yet. It hands back what it read, so that no profile loses it.
template <class Base = PlayerStored>
class PendingStored : public Base {
public:
    JsonObject Serialize() override { return section ? section : JsonObject(); }
    void BeforeDeserialize() override { section = nullptr; }
    void Deserialize(const JsonObject& data) override {
        Pending(this->GetClass().name + "::Deserialize");
        section = data;
    }

private:
    JsonObject section{nullptr};
};
