#include "engine/base/ClassInfo.h"
#include "game/Folders.h"
#include "game/Scripts/FarmBarn/FarmBarnAnimatorsController.h"
#include "game/Scripts/FarmBarn/FarmBarnAppearance.h"
#include "game/Scripts/FarmBarn/RandomAnimatorController.h"

void RegisterFarmBarnClasses() {
    Classes::Add<FarmBarnAnimator, Unit>();
    Classes::Add<FarmBarnAnimatorsController, Component>();
    Classes::Add<FarmBarnAppearance, UnitAppearance>();
    Classes::Add<RandomAnimatorController, Component>();
}
