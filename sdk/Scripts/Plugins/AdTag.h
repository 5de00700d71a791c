#pragma once

#include <array>

#include "sdk/Scripts/Tools/CustomEnum.h"

// What a video is watched for.
class AdTag : public CustomEnum<std::string> {
public:
    using CustomEnum::CustomEnum;

    static const AdTag unidentified;
    static const AdTag item_craft;
    static const AdTag item_mob;
    static const AdTag item_build;
    static const AdTag item_repair;
    static const AdTag item_cleanup;
    static const AdTag item_area;
    static const AdTag item_storage;
    static const AdTag speedup;
    static const AdTag x2_board;
    static const AdTag casino;
    static const AdTag item_order;
    static const AdTag item_attraction;
    static const AdTag item_animal;
    static const AdTag item_xtree;
    static const AdTag speedup_present;
    static const AdTag daily_gems;

    static const std::array<std::string, 17> Names;
    static const std::array<AdTag, 17> Values;
};
