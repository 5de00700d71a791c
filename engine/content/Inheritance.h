#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/content/ContentFile.h"

// Gives each asset that begins with "like NAME" what the asset of its class with that name has, but for the
// id. Fields of its own replace those; in a list of assets made in place, the ones of one class are joined
// instead.
void InheritFields(std::deque<ContentFile>& files, std::vector<std::string>& faults);
