#include "sdk/Scripts/Entities/Behaviours/EntityRoadBuilder.h"

#include <algorithm>
#include <cstdint>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/interface/Pointer.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/Road/Path.h"
#include "sdk/Scripts/Map/Road/TheRoad.h"
#include "sdk/Scripts/User/Player.h"

EntityRoadBuilder* EntityRoadBuilder::CreateDraggable(const ::EntityData* road) {
    EntityDatabase::Rows rows = EntityDatabase::instance()->GetByBehaviour<EntityRoadBuilder>();
    if (rows.empty()) {
        Log::Error("Can't find object with EntityRoadBuilder behaviour in the database!");
        return nullptr;
    }
    auto own = std::find_if(rows.rbegin(), rows.rend(),
                            [road](const ::EntityData* row) { return row->name == road->name; });
    if (own == rows.rend()) return nullptr;
    Vector3 point = GameCamera::instance()->ScreenPointToNavCoord(Pointer::Position());
    Vector3 place = Map::SnapToNavGrid(point, ComponentMapObject::GetSize(*own).value_or(Vector3::One()));
    auto* builder =
        static_cast<EntityRoadBuilder*>(EntityBase::Create(*own, place, 0, Player::Active()->Entities));
    if (!builder) return nullptr;
    builder->ApplyEntity(road);
    builder->ViewObjectCreate(road);
    Ref<EntityRoadBuilder> dragged = builder;
    builder->GetData<ComponentMapObjectData>()->mapObject->StartDrag(
        [dragged] {
            if (dragged) dragged->BuildRoad();
        },
        [dragged] {
            if (dragged) dragged->Destroy(false, true);
        });
    builder->OnPlaced();
    return dragged;
}

void EntityRoadBuilder::Init() {
    IsTemporary = true;
}

void EntityRoadBuilder::ApplyEntity(const ::EntityData* road) {
    SetEntity(road);
    pack = road->GetPack(GetPlayer());
    if (auto* settings = road->GetSettings<ComponentMapObjectSettings>()) {
        GetData<ComponentMapObjectData>()->SetMapSize(settings->WorldSize());
    }
    ApplyLogic();
}

void EntityRoadBuilder::ApplyLogic() {
    const ::EntityData* road = Entity();
    auto* settings = road->GetSettings<ComponentMapObjectSettings>();
    MapObject::NodeTest rule = settings ? settings->GetDragLogic() : MapObject::NodeTest();
    if (!rule) return;
    GetData<ComponentMapObjectData>()->SetIsNodeAvailable(
        [rule, road, network = Network()](const MapObject* dragged, const ::EntityData*,
                                          const GraphNode* node) {
            if (!rule(dragged, road, node)) return false;
            if (!network) return true;
            // The network has cells of its own. Where one can't be laid, nothing would come of the piece.
            RoadPoint cell(node->position, network.Get());
            return cell.IsAvailible(dragged) && !network->HavePoint(cell.Point);
        });
}

Ref<RoadNetwork> EntityRoadBuilder::Network() const {
    const ::EntityData* road = Entity();
    if (road && road->name == "Highway") return TheRoad::Instance();
    if (road && road->name == "Path") return Path::Instance();
    return nullptr;
}

const EntityData* EntityRoadBuilder::Entity() const {
    return EntityDatabase::instance()->Item(EntityID);
}

void EntityRoadBuilder::SetEntity(const ::EntityData* road) {
    EntityID = road->id;
}

void EntityRoadBuilder::BuildRoad() {
    if (!Entity()) {
        Log::Error("Can't start constuction. Entity is not assigned!");
    } else {
        Vector3 place = ViewObjectWorldPosition();
        ViewObjectDestroy();
        if (auto network = Network()) {
            network->RoadBuilder = pack;
            network->AddPoint(place);
        }
    }
    Destroy(false, true);
}

// ---- Money ----

SharedItem EntityRoadBuilder::Price(const EntityBuildData* pack, int tileCount) {
    if (!pack) return Item::Coins(0);
    return Item::Make(pack->itemType(), LimitToInt(std::int64_t(tileCount) * pack->price));
}

bool EntityRoadBuilder::TakeMoney(const EntityBuildData* pack, int tileCount, Action payAccepted,
                                  Action payDenied) {
    SharedItem price = Price(pack, tileCount);
    if (price->Count <= 0 || Player::Current()->Items->RemoveItem(price, nullptr, StatisticTag::BUILD)) {
        return true;
    }
    Payment::Pay(price, StatisticTag::BUILD, std::move(payAccepted), std::move(payDenied));
    return false;
}
