#include "sdk/Scripts/Plugins/AdTag.h"

const std::array<std::string, 17> AdTag::Names{
    "unidentified",    "item_craft",   "item_mob",   "item_build",      "item_repair", "item_cleanup",
    "item_area",       "item_storage", "speedup",    "x2_board",        "casino",      "item_order",
    "item_attraction", "item_animal",  "item_xtree", "speedup_present", "daily_gems"};

const AdTag AdTag::unidentified(Names[0]);
const AdTag AdTag::item_craft(Names[1]);
const AdTag AdTag::item_mob(Names[2]);
const AdTag AdTag::item_build(Names[3]);
const AdTag AdTag::item_repair(Names[4]);
const AdTag AdTag::item_cleanup(Names[5]);
const AdTag AdTag::item_area(Names[6]);
const AdTag AdTag::item_storage(Names[7]);
const AdTag AdTag::speedup(Names[8]);
const AdTag AdTag::x2_board(Names[9]);
const AdTag AdTag::casino(Names[10]);
const AdTag AdTag::item_order(Names[11]);
const AdTag AdTag::item_attraction(Names[12]);
const AdTag AdTag::item_animal(Names[13]);
const AdTag AdTag::item_xtree(Names[14]);
const AdTag AdTag::speedup_present(Names[15]);
const AdTag AdTag::daily_gems(Names[16]);

const std::array<AdTag, 17> AdTag::Values{
    unidentified,    item_craft,   item_mob,   item_build,      item_repair, item_cleanup,
    item_area,       item_storage, speedup,    x2_board,        casino,      item_order,
    item_attraction, item_animal,  item_xtree, speedup_present, daily_gems};
