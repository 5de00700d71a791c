#pragma once

// The core's part of InitGameStatics.
void InitSdkStatics();
