#pragma once
#include "engine/base/Object.h"
class DataAsset : public Object { public: std::string name; };
