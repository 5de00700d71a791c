#pragma once

// Makes the game's own classes known by their names.
void RegisterGameClasses();
