#pragma once

// As InitSdkStatics, and to be called right after it.
void InitGameStatics();
