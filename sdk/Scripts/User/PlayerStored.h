#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "sdk/Scripts/Tools/ISerializable.h"

class Player;

// A part of the player that is saved as one section of the profile. Its class is registered with the texts
// "NameShort", the section's key, and "NameFull", the name of its object.
class PlayerStored : public Component, public ISerializable<JsonObject> {
public:
    Ref<::Player> Player;

    std::string GetNameShort() const { return GetClass().Text("NameShort"); }
    std::string GetNameFull() const { return GetClass().Text("NameFull"); }
    // Parts of a player whose town isn't shown keep their last section.
    virtual bool CanSave() const;
    virtual void OnActivated() {}
    // Another town takes the place of the player's. What the part does until it is read again isn't saved,
    // but the items are: it may not give or take any.
    virtual void OnDeactivated() {}
    // Absent when there is nothing to write.
    JsonObject Serialize() override = 0;
    virtual void BeforeDeserialize() {}
    // The section may be absent.
    void Deserialize(const JsonObject& section) override = 0;
};
