#pragma once

#include <vector>

class EntityBase;

// Where the player goes on after looking after one producer: another one whose having a job equals the flag.
// None when there is no other.
namespace _ComponentJobQueueDataHelper {

EntityBase* GetNext(const std::vector<EntityBase*>& entities, bool hasJob);
// One that makes the same product, or else the next product by id, and from the last one on the first.
EntityBase* GetNext(const std::vector<EntityBase*>& entities, bool hasJob, int productId);
EntityBase* GetNextByCategory(const EntityBase* entity, bool hasJob);
// From a building site on to the next one, whatever is built there.
EntityBase* GetNextByCategory(const EntityBase* entity, bool hasJob, int productId);
// Of the same row.
EntityBase* GetNextByKind(const EntityBase* entity, bool hasJob);

}  // namespace _ComponentJobQueueDataHelper
