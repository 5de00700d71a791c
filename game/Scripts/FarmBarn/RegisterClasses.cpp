#include "engine/base/ClassInfo.h"
#include "game/Folders.h"
#include "game/Scripts/FarmBarn/FarmBarnAnimatorsController.h"
#include "game/Scripts/FarmBarn/FarmBarnAppearance.h"
#include "game/Scripts/FarmBarn/RandomAnimatorController.h"

void RegisterFarmBarnClasses() {
    Classes::Add<FarmBarnAnimator, Unit>("FarmBarnAnimator");
    Classes::Add<FarmBarnAnimatorsController, Component>("FarmBarnAnimatorsController");
    Classes::Add<FarmBarnAppearance, UnitAppearance>("FarmBarnAppearance");
    Classes::Add<RandomAnimatorController, Component>("RandomAnimatorController");
}

void InitFarmBarnStatics() {}
