#pragma once

#include "game/Scripts/GUI/Windows/TouristZone/UIHotelInterface.h"

class UIUpgradeHotelInterface : public UIHotelInterface {};
