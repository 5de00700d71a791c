#include "sdk/Scripts/Entities/Components/NextProducer.h"

#include <map>

#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"

namespace {

bool IsWanted(const EntityBase* entity, bool hasJob) {
    auto queue = entity->GetData<ComponentJobQueueData>();
    return queue && queue->GotJob() == hasJob;
}

std::vector<EntityBase*> Others(std::vector<EntityBase*> entities, const EntityBase* entity) {
    std::erase(entities, entity);
    return entities;
}

std::vector<EntityBase*> OfCategory(const EntityBase* entity) {
    return Others(entity->Controller->GetEntities(entity->EntityData()->Category()), entity);
}

}  // namespace

EntityBase* _ComponentJobQueueDataHelper::GetNext(const std::vector<EntityBase*>& entities, bool hasJob) {
    for (EntityBase* entity : entities) {
        if (IsWanted(entity, hasJob)) return entity;
    }
    return nullptr;
}

EntityBase* _ComponentJobQueueDataHelper::GetNext(const std::vector<EntityBase*>& entities, bool hasJob,
                                                  int productId) {
    std::map<int, EntityBase*> byProduct;
    for (EntityBase* entity : entities) {
        if (!IsWanted(entity, hasJob)) continue;
        SharedJob job = entity->GetData<ComponentJobQueueData>()->GetCurrentJob();
        byProduct.emplace(job ? job->ID : -1, entity);
    }
    auto next = byProduct.lower_bound(productId);
    if (next == byProduct.end()) next = byProduct.begin();
    return next == byProduct.end() ? nullptr : next->second;
}

EntityBase* _ComponentJobQueueDataHelper::GetNextByCategory(const EntityBase* entity, bool hasJob) {
    return GetNext(OfCategory(entity), hasJob);
}

EntityBase* _ComponentJobQueueDataHelper::GetNextByCategory(const EntityBase* entity, bool hasJob,
                                                            int productId) {
    if (dynamic_cast<const EntityBuilder*>(entity)) {
        std::vector<EntityBuilder*> sites = entity->Controller->GetEntities<EntityBuilder>();
        return GetNext(Others({sites.begin(), sites.end()}, entity), hasJob);
    }
    return GetNext(OfCategory(entity), hasJob, productId);
}

EntityBase* _ComponentJobQueueDataHelper::GetNextByKind(const EntityBase* entity, bool hasJob) {
    return GetNext(Others(entity->Controller->GetEntities(entity->EntityData()), entity), hasJob);
}
