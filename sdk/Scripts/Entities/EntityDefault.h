#pragma once

#include "sdk/Scripts/Entities/EntityBase.h"

// For entity types that need no behaviour of their own. What another version's behaviour saved is handed
// back.
class EntityDefault : public EntityBase {
public:
    JsonObject Serialize() override;
};
