#pragma once

void InitGameStatics();
