#pragma once

class Area;
class Player;

// Shows over an area of the map that it is being opened, and that it is ready.
class AreaBubbleCreator {
public:
    static void Init();

    static void HideAll(Player* player, bool firstLoad);
    static void RefreshIcons(Area* area, bool unlocked);
    static void PutTimer(Area* area);
    static void PutFinishedIcon(Area* area);
};
