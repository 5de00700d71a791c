#include "sdk/Folders.h"
#include "sdk/Scripts/Units/CarSpawner.h"
#include "sdk/Scripts/Units/CitizenSpawner.h"
#include "sdk/Scripts/Units/NavAgent.h"
#include "sdk/Scripts/Units/RoadPathModifier.h"
#include "sdk/Scripts/Units/TouristSpawner.h"
#include "sdk/Scripts/Units/TownUnit.h"
#include "sdk/Scripts/Units/UnitAppearance2D.h"
#include "sdk/Scripts/Units/UnitAppearance2DCarAnimator.h"
#include "sdk/Scripts/Units/UnitAppearance2DCarSkeleton.h"
#include "sdk/Scripts/Units/UnitAppearance2DSkeleton.h"
#include "sdk/Scripts/Units/UnitPathMono.h"
#include "sdk/Scripts/Units/YardUnit.h"

void RegisterUnitClasses() {
    Classes::Add<Unit, Component>("Unit");
    Classes::Add<TownUnit, Unit>("TownUnit");
    Classes::Add<YardUnit, Unit>("YardUnit");
    Classes::Add<NavAgent, Component>("NavAgent");
    Classes::Add<RoadPathModifier, PathModifier>("RoadPathModifier");
    Classes::Add<CarSpawner, Component>("CarSpawner");
    Classes::Add<MobSpawner, Component>("MobSpawner");
    Classes::Add<CitizenSpawner, MobSpawner>("CitizenSpawner");
    Classes::Add<TouristSpawner, MobSpawner>("TouristSpawner");
    Classes::Add<UnitPathPosition, Component>("UnitPathPosition");
    Classes::Add<UnitPathMono, Component>("UnitPathMono");
    Classes::Add<UnitAppearance, Component>("UnitAppearance");
    Classes::Add<UnitAppearance2D, UnitAppearance>("UnitAppearance2D");
    Classes::Add<UnitAppearance2DCar, UnitAppearance2D>("UnitAppearance2DCar");
    Classes::Add<UnitAppearance2DCarAnimator, UnitAppearance2DCar>("UnitAppearance2DCarAnimator");
    Classes::Add<UnitAppearance2DSkeleton, UnitAppearance2D>("UnitAppearance2DSkeleton");
    Classes::Add<UnitAppearance2DCarSkeleton, UnitAppearance2DCar>("UnitAppearance2DCarSkeleton");
}

void InitUnitStatics() {}
