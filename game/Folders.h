#pragma once

// Each folder lists its own classes and sets up its own statics in its RegisterClasses.cpp.
void RegisterTownClasses();
void RegisterWidgetClasses();
void RegisterWindowClasses();
void InitWindowStatics();
void RegisterVehicleClasses();
void RegisterFenceClasses();
void RegisterFarmBarnClasses();
void RegisterMineClasses();
void RegisterSoundClasses();
void RegisterWaterClasses();
void RegisterParticleClasses();
void RegisterEffectClasses();
void RegisterModelClasses();
void RegisterChristmasClasses();
