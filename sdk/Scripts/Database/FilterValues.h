#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "sdk/Scripts/Database/ComponentFilter.h"
#include "sdk/Scripts/Tools/Cast.h"

// Named values of the rows of a category.
class FilterValuesGlobalData : public FilterGlobalData {
public:
    enum class ValueType { Int, String, Item, Entity, Bool, Float, Object, Task };
    struct ValueSetting {
        std::string Name;
        ValueType Type = ValueType::Int;

        void Fields(FieldVisitor& fields);
        LooseValue Default() const;
    };
    std::vector<ValueSetting> ValueNames;

    void Fields(FieldVisitor& fields) override;
};
template <>
inline constexpr auto enumMembers<FilterValuesGlobalData::ValueType> =
    Members<FilterValuesGlobalData::ValueType>({{"Int", 0},
                                                {"String", 1},
                                                {"Item", 2},
                                                {"Entity", 3},
                                                {"Bool", 4},
                                                {"Float", 5},
                                                {"Object", 6},
                                                {"Task", 7}});

// The values of one row.
class FilterValuesLocalData : public FilterLocalData {
public:
    using ValueType = FilterValuesGlobalData::ValueType;
    using ValueSetting = FilterValuesGlobalData::ValueSetting;

    // The names that this row has beside its category's.
    std::vector<ValueSetting> ValueNames;

    void Fields(FieldVisitor& fields) override;
    // Faults are those of the asset that was authored.
    void Read(const std::string& name, const std::string& text, const DataAsset& author);

    template <class T>
    T GetValue(std::string_view key, T fallback) const {
        auto found = ValuesDict.find(key);
        return found == ValuesDict.end() ? fallback : Extensions::Cast<T>(found->second, fallback);
    }
    void SetValue(const std::string& key, LooseValue value) { ValuesDict[key] = std::move(value); }
    void RemoveValue(const std::string& key) { ValuesDict.erase(key); }
    // The category's names first, then the row's own.
    std::vector<ValueSetting> ValueNameList() const;
    std::vector<LooseValue> GetValues() const;
    void SetValues(const std::vector<LooseValue>& values);

private:
    OrderedMap<std::string, LooseValue> ValuesDict;
};

class FilterValues : public FilterBase {
public:
    std::string GetFilterName() const override { return "Values"; }
    std::string GetFilterDescription() const override { return "Allows to store values by names"; }

    // The fallback when the row has no such value, or one that doesn't convert.
    template <class T>
    static T GetValue(const DatabaseEntry* row, std::string_view key, T fallback = T()) {
        auto* data = Filter::GetLocals<FilterValuesLocalData>(row);
        return data ? data->GetValue<T>(key, fallback) : fallback;
    }
};
