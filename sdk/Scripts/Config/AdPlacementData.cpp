/*
 * Names the fields of both kinds of advertisement placement; the rewarded kind visits the shared
 * ones first and adds its tier.
 */
#include "sdk/Scripts/Config/AdPlacementData.h"

#include "engine/base/Fields.h"

void InterAdPlacementData::Fields(FieldVisitor& fields) {
    fields("providerName", providerName)("wrapperType", wrapperType)("companyID", companyID);
    fields("placementID", placementID)("requestParameters", requestParameters)("expectedCPM", expectedCPM);
}

void AdPlacementData::Fields(FieldVisitor& fields) {
    InterAdPlacementData::Fields(fields);
    fields("tierName", tierName);
}
