#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityRepairableProducer.h"

// A home that stands broken at first, and pale. Once it is repaired it works without pause by its second
// recipe.
class EntityHouse : public EntityRepairableProducer {
public:
    using EntityProducer::StartJob;

    void Init() override;
    void Start() override { Work(); }
    void OnViewEnable() override;
    bool StartJob() override { return StartJob(RecipeAt(1)); }

protected:
    void DidRepaired() override { Work(); }

private:
    void Work();
};
