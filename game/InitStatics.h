#pragma once

// Puts every static of the game back to its start. Call it after InitSdkStatics, whose events it listens to.
void InitGameStatics();
