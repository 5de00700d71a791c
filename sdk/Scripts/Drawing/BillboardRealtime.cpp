#include "sdk/Scripts/Drawing/BillboardRealtime.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Drawing/Billboard.h"

void BillboardRealtime::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("NullifyZ", NullifyZ);
}

void BillboardRealtime::Update() {
    Billboard::ApplyBillboardRotation(GetObject(), nullptr, false, false, NullifyZ);
}
