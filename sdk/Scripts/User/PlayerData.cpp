#include "sdk/Scripts/User/PlayerData.h"

#include "engine/base/OrderedMap.h"
#include "engine/base/Static.h"
#include "engine/scene/Hooks.h"
#include "sdk/Scripts/User/Player.h"

namespace {
Static<OrderedMap<std::string, PlayerData::Serializator>> customSerializers;
}

bool PlayerData::Subscribe(const std::string& key, Serializator serializator) {
    auto known = customSerializers.find(key);
    if (known != customSerializers.end() && !known->second.IsOver()) return false;
    customSerializers[key] = serializator;
    PlayerData* data = Get();
    if (data && data->isRead && serializator.Deserialize)
        serializator.Deserialize(data->Player, data->currentData.Item(key));
    return true;
}

void PlayerData::SerializationUnsubscribe(const std::string& key) {
    customSerializers.erase(key);
}

PlayerData* PlayerData::Get(::Player* player) {
    if (!player) player = ::Player::Current();
    return player ? player->GetComponent<PlayerData>() : nullptr;
}

LooseValue PlayerData::GetValue(const std::string& key, bool refresh, ::Player* player) {
    PlayerData* data = Get(player);
    if (!data) return {};
    auto serializator = customSerializers.find(key);
    bool isThere = serializator != customSerializers.end() && !serializator->second.IsOver();
    if (refresh && isThere && serializator->second.Serialize) {
        return serializator->second.Serialize(data->Player);
    }
    return data->currentData.Item(key);
}

void PlayerData::Set(const std::string& key, const LooseValue& value, ::Player* player) {
    if (PlayerData* data = Get(player)) data->currentData.Set(key, value);
}

void PlayerData::ClearData(const std::string& key, ::Player* player) {
    PlayerData* data = Get(player);
    if (!data) return;
    if (key.empty()) {
        data->currentData.Clear();
    } else {
        data->currentData.Remove(key);
    }
}

JsonObject PlayerData::Serialize() {
    for (auto& [key, serializator] : customSerializers) {
        if (serializator.IsOver()) continue;
        // One that fails keeps what it wrote before, and all others are saved.
        Hooks::Guard("Saving \"" + key + "\"", this, [&] {
            if (serializator.Serialize) currentData.Set(key, serializator.Serialize(Player));
        });
    }
    return currentData;
}

void PlayerData::Deserialize(const JsonObject& data) {
    currentData = data ? data : JsonObject();
    isRead = true;
    for (auto& [key, serializator] : customSerializers) {
        if (serializator.Deserialize && !serializator.IsOver())
            serializator.Deserialize(Player, currentData.Item(key));
    }
}
