#include "game/Scripts/Castle.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/User/Player.h"

void Castle::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("sleepingPrincess", sleepingPrincess)("princeData", princeData);
    fields("princessPosition", princessPosition)("princePosition", princePosition);
    fields("Level", Level)("AreaIndex", AreaIndex);
}

void Castle::OnWake() {
    animator = GetComponent<Animator>();
    if (Player::Current()->Quests->QuestsCharacter.Quests().empty()) return;
    BringGuests();
    ShowProgress();
}

void Castle::OnDestroy() {
    for (const Ref<EntityBase>& guest : guests) {
        if (guest) guest->Destroy(false, true);
    }
}

void Castle::BringGuests() {
    const ZQQuestManager& manager = *Player::Current()->Quests;
    const std::vector<const QuestData*>& quests = manager.QuestsCharacter.Quests();
    if (manager.IsComplete(quests.back())) return;
    Bring(sleepingPrincess, princessPosition, EntityState::IDLE);
    if (Player::Current()->level() < Level || manager.IsComplete(quests.front())) return;
    Bring(princeData, princePosition, EntityState::MOVE);
}

void Castle::Bring(const EntityData* row, const Vector3& position, EntityState state) {
    EntityBase* guest = EntityBase::Create(row, position, 0, Player::Active()->Entities);
    if (!guest) return;
    // Each castle brings its own.
    guest->IsTemporary = true;
    guests.emplace_back(guest);
    guest->ViewObjectCreate();
    guest->StateChange(state);
}

// The last quest wakes the princess; the building is whole before that.
void Castle::ShowProgress() {
    const ZQQuestManager& manager = *Player::Current()->Quests;
    const std::vector<const QuestData*>& quests = manager.QuestsCharacter.Quests();
    for (std::size_t stage = quests.size() - 1; stage > 0; --stage) {
        if (!manager.IsComplete(quests[stage - 1])) continue;
        if (animator) animator->CrossFade("broken_" + std::to_string(stage), 0);
        return;
    }
}
