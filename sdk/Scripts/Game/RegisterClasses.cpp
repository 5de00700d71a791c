#include "sdk/Folders.h"

void RegisterCameraClasses() {}

void InitCameraStatics() {}
