#pragma once

#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Localization/StringLocale.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefab.h"

// Teaches the player to finish work early: tap the building, press the button, and open the tent of a
// building site.
class TutorialPrefabSpeedup : public TutorialPrefab {
public:
    // Once there is nothing left to finish.
    StringLocale TextNoJobs;
    StringLocale TextTap;
    StringLocale TextSpeedup;
    // Until the building is tapped nothing is forbidden.
    bool UnblockOpenPart = false;
    // It isn't over before the tent is open.
    bool OpenTents = true;
    // Without the player.
    bool InstantComplete = false;
    bool FreeSpeedup = false;
    Ref<SceneObject> SpeakerObject;

    void Fields(FieldVisitor& fields) override;

protected:
    void OnBegin() override;
    void OnEnd() override;

private:
    enum class StageType { Select, DoSpeedup, OpenUp };

    ComponentJobQueueData* FindJob() const;
    void OnFinish(ComponentJobQueueData*, SharedJob) { SetStage(StageType::OpenUp); }
    void OnComplete(bool isClearing);
    void OnButtonShown();
    void OnButtonHidden();
    void SetStage(StageType value);
    void UpdateStage();

    StageType stage = StageType::Select;
    Ref<ComponentJobQueueData> job;
};
