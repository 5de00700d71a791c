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
    Classes::Add<Unit, Component>();
    Classes::Add<TownUnit, Unit>();
    Classes::Add<YardUnit, Unit>();
    Classes::Add<NavAgent, Component>();
    Classes::Add<RoadPathModifier, PathModifier>();
    Classes::Add<CarSpawner, Component>();
    Classes::Add<MobSpawner, Component>();
    Classes::Add<CitizenSpawner, MobSpawner>();
    Classes::Add<TouristSpawner, MobSpawner>();
    Classes::Add<UnitPathPosition, Component>();
    Classes::Add<UnitPathMono, Component>();
    Classes::Add<UnitAppearance, Component>();
    Classes::Add<UnitAppearance2D, UnitAppearance>();
    Classes::Add<UnitAppearance2DCar, UnitAppearance2D>();
    Classes::Add<UnitAppearance2DCarAnimator, UnitAppearance2DCar>();
    Classes::Add<UnitAppearance2DSkeleton, UnitAppearance2D>();
    Classes::Add<UnitAppearance2DCarSkeleton, UnitAppearance2DCar>();
}
