#pragma once

#include "engine/interface/Label.h"

// A label that scenes can tell from others.
class TextExtended : public Label {};
