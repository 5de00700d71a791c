#pragma once

#include "sdk/Scripts/GUI/WindowBase.h"

class UITouristInShopInterface : public WindowBase {};
