#pragma once

// Puts every static of the game and the core back to its start, before the first scene wakes and again for a
// fresh world in tests.
void InitGameStatics();
