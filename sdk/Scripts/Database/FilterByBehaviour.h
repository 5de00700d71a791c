#pragma once

#include "sdk/Scripts/Database/FilterClass.h"
#include "sdk/Scripts/Entities/EntityBase.h"

class FilterByBehaviour : public FilterClass<EntityBase> {};
