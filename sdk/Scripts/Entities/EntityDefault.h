#pragma once

#include "sdk/Scripts/Entities/EntityBase.h"

// For entity types that need no behaviour of their own.
class EntityDefault : public EntityBase {};
