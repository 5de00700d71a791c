#pragma once

#include <functional>
#include <string>

#include "sdk/Scripts/Tools/Cast.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/User/PlayerStored.h"

// Lets any class keep a small named value in the profile without being a part of the player. Where a function
// takes a player, none means the current one.
class PlayerData : public PlayerStored {
public:
    template <class T>
    using SerializatorDelegate = std::function<T(::Player*)>;
    template <class T>
    using DeserializatorDelegate = std::function<void(::Player*, T)>;

    // Either may be missing.
    struct Serializator {
        SerializatorDelegate<LooseValue> Serialize;
        DeserializatorDelegate<const LooseValue&> Deserialize;
        // Without one it lasts as long as the game runs.
        ObjectHandle Owner;

        bool IsOver() const { return Owner.slot != 0 && !Owner.IsAlive(); }
    };

    // False when the key is taken; the old registration stays. Who comes after the current player was read is
    // handed what is stored at once.
    template <class T>
    static bool SerializationSubscribe(const std::string& key,
                                       std::type_identity_t<SerializatorDelegate<T>> onSerialize,
                                       std::type_identity_t<DeserializatorDelegate<T>> onDeserialize,
                                       const Object* owner = nullptr) {
        Serializator serializator;
        if (onSerialize) {
            serializator.Serialize = [onSerialize](::Player* player) {
                return LooseValue(onSerialize(player));
            };
        }
        if (onDeserialize) {
            serializator.Deserialize = [onDeserialize](::Player* player, const LooseValue& value) {
                onDeserialize(player, Extensions::Cast<T>(value));
            };
        }
        if (owner) serializator.Owner = owner->Handle();
        return Subscribe(key, std::move(serializator));
    }
    // By methods of an engine object, with which the registration ends.
    template <class T, class Owner, class Save, class Load>
    static bool SerializationSubscribe(const std::string& key, Owner* owner, Save onSerialize,
                                       Load onDeserialize) {
        return SerializationSubscribe<T>(key, std::bind_front(onSerialize, owner),
                                         std::bind_front(onDeserialize, owner), owner);
    }
    // What is stored under the key stays.
    static void SerializationUnsubscribe(const std::string& key);

    static PlayerData* Get(::Player* player = nullptr);
    // `refresh` asks the key's writer instead of what was stored last.
    template <class T>
    static T Get(const std::string& key, bool refresh = false, ::Player* player = nullptr) {
        return Extensions::Cast<T>(GetValue(key, refresh, player));
    }
    static void Set(const std::string& key, const LooseValue& value, ::Player* player = nullptr);
    // Without a key everything goes.
    static void ClearData(const std::string& key = {}, ::Player* player = nullptr);

    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;

private:
    static bool Subscribe(const std::string& key, Serializator serializator);
    static LooseValue GetValue(const std::string& key, bool refresh, ::Player* player);

    JsonObject currentData;
    bool isRead = false;
};
