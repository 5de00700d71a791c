#include "game/Scripts/GUI/Windows/TouristZone/TouristLine.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"

void TouristLine::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("touristName", touristName)("touristStatus", touristStatus)("touristAvatar", touristAvatar);
    fields("touristTaskFirst", touristTaskFirst)("touristTaskFirstStatus", touristTaskFirstStatus);
    fields("touristTaskSecond", touristTaskSecond)("touristTaskSecondStatus", touristTaskSecondStatus);
}
