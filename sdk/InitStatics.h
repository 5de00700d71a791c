#pragma once

// Puts every static of the core back to its start; InitGameStatics begins with it.
void InitSdkStatics();
