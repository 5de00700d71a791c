#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/Tools/TypeSerialized.h"

// Where a provider shows its full-screen advertisements.
struct InterAdPlacementData {
    std::string providerName;
    // The class that talks to the provider.
    TypeSerialized wrapperType;
    std::string companyID;
    std::string placementID;
    std::vector<std::string> requestParameters;
    // What a thousand views are expected to bring.
    float expectedCPM = 1;

    void Fields(FieldVisitor& fields);
};

// The same for its videos that earn the player a reward.
struct AdPlacementData : InterAdPlacementData {
    std::string tierName = "All";

    void Fields(FieldVisitor& fields);
};
