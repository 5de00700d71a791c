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

void FilterValuesLocalData::Fields(FieldVisitor& fields) {
    FilterLocalData::Fields(fields);
    fields("ValueNames", ValueNames);
}

namespace {

// None when the text is no value of this kind.
std::optional<LooseValue> ReadValue(FilterValuesGlobalData::ValueType type, const std::string& text) {
    using ValueType = FilterValuesGlobalData::ValueType;
    auto wrap = [](const auto& read) { return read ? std::optional(LooseValue(*read)) : std::nullopt; };
    auto asset = []<class T>(const T* found) {
        return found ? std::optional(LooseValue(found)) : std::nullopt;
    };
    switch (type) {
        case ValueType::Int:
            return wrap(ParseInteger<int>(text));
        case ValueType::Float:
            if (std::optional<double> number = ParseNumber(text)) return float(*number);
            return std::nullopt;
        case ValueType::Bool:
            if (text != "yes" && text != "no") return std::nullopt;
            return text == "yes";
        case ValueType::String:
            return text;
        case ValueType::Item:
            return asset(Content::Find<ItemData>(text));
        case ValueType::Entity:
            return asset(Content::Find<EntityData>(text));
        case ValueType::Task:
            return asset(Content::Find<TaskData>(text));
        case ValueType::Object:
            // A building and its picture may share a name.
            if (auto* row = Content::Find<DatabaseEntry>(text)) return asset(row);
            return asset(Content::Find<DataAsset>(text));
    }
    return std::nullopt;
}

}  // namespace

void FilterValuesLocalData::Read(const std::string& name, const std::string& text, const DataAsset& author) {
    std::vector<ValueSetting> names = ValueNameList();
    auto setting = std::ranges::find(names, name, &ValueSetting::Name);
    if (setting == names.end()) {
        return Content::Fault(author, "There is no value \"" + name +
                                          "\". The ValueNames in the settings of its table or category "
                                          "name them all");
    }
    if (ValuesDict.contains(name)) Content::Fault(author, "\"" + name + "\" has two values");
    if (std::optional<LooseValue> value = ReadValue(setting->Type, text)) {
        ValuesDict[name] = *value;
    } else {
        Content::Fault(author, "\"" + name + "\" needs a value of the kind " +
                                   std::string(NameOf(setting->Type)) + ", not \"" + text + "\"");
    }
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
