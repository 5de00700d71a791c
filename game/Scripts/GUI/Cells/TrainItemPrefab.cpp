#include "game/Scripts/GUI/Cells/TrainItemPrefab.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/motion/Animator.h"

void TrainItemPrefab::Fields(FieldVisitor& fields) {
    LoadItemPrefab::Fields(fields);
    fields("doorAnimation", doorAnimation)("loadItemImage", loadItemImage);
}

void TrainItemPrefab::Init(const std::shared_ptr<OtherQuestTask>& quest, std::function<void()> refresh) {
    LoadItemPrefab::Init(quest, std::move(refresh));
    loadItemImage->sprite = image->sprite;
    loadItemImage->SetEnabled(false);
}

void TrainItemPrefab::SetLoadedItem(bool value) {
    if (value) {
        doorAnimation->CrossFade(isLoaded ? "SetClose" : "Close", 0);
        isLoaded = true;
    }
    LoadItemPrefab::SetLoadedItem(value);
}
