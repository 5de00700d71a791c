#pragma once

#include <memory>
#include <stdexcept>
#include <string_view>
#include <vector>

#include "sdk/Scripts/Tools/JSONHelper.h"

// Lists of records, and of plain values, to JSON arrays and back. A list holds records by value or by
// shared_ptr.
namespace _ISerializeableHelpers {

template <class Record>
JsonArray Serialize(const std::vector<std::shared_ptr<Record>>& records) {
    JsonArray array(int(records.size()));
    for (const std::shared_ptr<Record>& record : records) {
        array.Add(record ? LooseValue(record->Serialize()) : LooseValue());
    }
    return array;
}

template <class Record>
requires(!LooseCast::isRecord<Record>) JsonArray Serialize(std::vector<Record>& records) {
    JsonArray array(int(records.size()));
    for (Record& record : records) array.Add(record.Serialize());
    return array;
}

// Deserialize<Reward>(array) or Deserialize<std::shared_ptr<Item>>(array). Throws for an element that is
// neither an object nor null.
template <class Record>
std::vector<Record> Deserialize(const JsonArray& array) {
    std::vector<Record> records;
    records.reserve(std::size_t(array.Count()));
    for (const LooseValue& element : array) {
        JsonObject data = element.AsObject();
        if (!data && !element.IsNull()) throw std::invalid_argument("A list of records holds something else");
        if constexpr (LooseCast::isRecord<Record>) {
            records.push_back(std::make_shared<typename Record::element_type>());
            records.back()->Deserialize(data);
        } else {
            records.emplace_back().Deserialize(data);
        }
    }
    return records;
}

template <class Record>
std::vector<Record> Deserialize(const JsonObject& object, std::string_view key) {
    return Deserialize<Record>(JSONHelper::Get<JsonArray>(object, key));
}

template <class T>
JsonArray ToJsonArray(const std::vector<T>& values) {
    return JsonArray(values);
}

template <class T>
std::vector<T> FromJsonArray(const JsonArray& array) {
    std::vector<T> values;
    values.reserve(std::size_t(array.Count()));
    for (const LooseValue& element : array) values.push_back(Extensions::Cast<T>(element));
    return values;
}

}  // namespace _ISerializeableHelpers
