#pragma once

// Each folder lists its own classes and sets up its own statics in its RegisterClasses.cpp.
void RegisterCameraClasses();
void RegisterMapClasses();
void InitMapStatics();
void RegisterZonesClasses();
void InitZonesStatics();
void RegisterHighlightingClasses();
void RegisterBubbleClasses();
void InitBubbleStatics();
void RegisterClickerClasses();
void InitClickerStatics();
void RegisterRoadClasses();
void RegisterUnitClasses();
void RegisterBehaviourClasses();
void InitBehaviourStatics();
void RegisterTutorialClasses();
void InitTutorialStatics();
void RegisterQuestClasses();
void InitQuestStatics();
void RegisterPluginClasses();
void InitPluginStatics();
void RegisterBannerRouterClasses();
void RegisterSceneScriptClasses();
void RegisterAuthoringClasses();
