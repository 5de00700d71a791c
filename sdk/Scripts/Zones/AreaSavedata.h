#pragma once

#include "sdk/Scripts/Items/UnknownRecords.h"
#include "sdk/Scripts/User/PlayerStored.h"

// Which areas of the map the player has bought. The areas themselves are the same in every town, so it also
// brings the own ones back after a visit.
class AreaSavedata : public PlayerStored {
public:
    void OnWake() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;
    void OnActivated() override;

private:
    void ApplyAreas(::Player* player, bool isFirstLoad);

    UnknownRecords unknown;
    // Of the own town, as last read or written.
    JsonObject currentData{nullptr};
};
