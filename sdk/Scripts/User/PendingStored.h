#pragma once

#include "engine/base/Log.h"
#include "sdk/Scripts/User/PlayerStored.h"

// Stands in for a part that isn't built yet: it hands back the section that it read, so that the profile
// stays whole.
template <class Base = PlayerStored>
class PendingStored : public Base {
public:
    JsonObject Serialize() override { return section; }
    void Deserialize(const JsonObject& read) override {
        Pending(this->GetClass().name + "::Deserialize");
        section = read;
    }

private:
    JsonObject section{nullptr};
};
