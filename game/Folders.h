#pragma once

// Each folder lists its own classes and sets up its own statics in its RegisterClasses.cpp.
void RegisterTownClasses();
void InitTownStatics();
void RegisterWidgetClasses();
void InitWidgetStatics();
void RegisterWindowClasses();
void InitWindowStatics();
void RegisterVehicleClasses();
void InitVehicleStatics();
void RegisterFenceClasses();
void InitFenceStatics();
void RegisterMineClasses();
void InitMineStatics();
void RegisterSoundClasses();
void InitSoundStatics();
void RegisterWaterClasses();
void InitWaterStatics();
void RegisterParticleClasses();
void InitParticleStatics();
void RegisterEffectClasses();
void InitEffectStatics();
void RegisterModelClasses();
void InitModelStatics();
void RegisterChristmasClasses();
void InitChristmasStatics();
