#include "sdk/Scripts/Database/FilterValues.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/content/Content.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/TaskData.h"

void FilterValuesGlobalData::ValueSetting::Fields(FieldVisitor& fields) {
    fields("Type", Type)("Name", Name);
}

LooseValue FilterValuesGlobalData::ValueSetting::Default() const {
    switch (Type) {
        case ValueType::Int:
            return 0;
        case ValueType::Bool:
            return false;
        case ValueType::Float:
            return 0.0f;
        default:
            return {};
    }
}

void FilterValuesGlobalData::Fields(FieldVisitor& fields) {
    FilterGlobalData::Fields(fields);
    fields("ValueNames", ValueNames);
}

void FilterValuesLocalData::Authored::Fields(FieldVisitor& fields) {
    fields("type", type)("name", name)("value", value);
}

void FilterValuesLocalData::Fields(FieldVisitor& fields) {
    FilterLocalData::Fields(fields);
    fields("ValueNames", ValueNames)("values", values);
}

LooseValue FilterValuesLocalData::Read(const Authored& authored) const {
    auto row = [&]<class T>(const T* found) -> LooseValue {
        if (found) return LooseValue(found);
        Content::Fault(*this, "There is no " + ClassInfo::Of<T>().name + " \"" + authored.value + "\"");
        return {};
    };
    auto checked = [&]<class T>(std::optional<T> read) {
        if (!read) {
            Content::Fault(*this,
                           "\"" + authored.value + "\" is no fitting value of \"" + authored.name + "\"");
        }
        return read.value_or(T());
    };
    switch (authored.type) {
        case ValueType::Int:
            return checked(ParseInteger<int>(authored.value));
        case ValueType::Float:
            return float(checked(ParseNumber(authored.value)));
        case ValueType::Bool:
            return checked(authored.value == "yes"  ? std::optional(true)
                           : authored.value == "no" ? std::optional(false)
                                                    : std::nullopt);
        case ValueType::String:
            return authored.value;
        case ValueType::Item:
            return row(Content::Find<ItemData>(authored.value));
        case ValueType::Entity:
            return row(Content::Find<EntityData>(authored.value));
        case ValueType::Task:
            return row(Content::Find<TaskData>(authored.value));
        case ValueType::Object:
            // A building and its picture may share a name.
            if (auto* entry = Content::Find<DatabaseEntry>(authored.value)) return LooseValue(entry);
            return row(Content::Find<DataAsset>(authored.value));
    }
    return {};
}

void FilterValuesLocalData::AfterLoad() {
    FilterLocalData::AfterLoad();
    for (const Authored& authored : values) ValuesDict[authored.name] = Read(authored);
}

std::vector<FilterValuesLocalData::ValueSetting> FilterValuesLocalData::ValueNameList() const {
    std::vector<ValueSetting> names;
    if (auto* globals = dynamic_cast<FilterValuesGlobalData*>(Globals.Get())) names = globals->ValueNames;
    names.insert(names.end(), ValueNames.begin(), ValueNames.end());
    return names;
}

std::vector<LooseValue> FilterValuesLocalData::GetValues() const {
    std::vector<LooseValue> found;
    for (const ValueSetting& setting : ValueNameList()) {
        auto value = ValuesDict.find(setting.Name);
        found.push_back(value == ValuesDict.end() ? setting.Default() : value->second);
    }
    return found;
}

void FilterValuesLocalData::SetValues(const std::vector<LooseValue>& newValues) {
    ValuesDict.clear();
    std::vector<ValueSetting> names = ValueNameList();
    for (std::size_t i = 0; i < names.size() && i < newValues.size(); ++i)
        ValuesDict[names[i].Name] = newValues[i];
}
