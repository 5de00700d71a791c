#include "sdk/Scripts/Entities/Components/ComponentSettingsBase.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/content/GivenFields.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Components/iComponent.h"

namespace {

constexpr const char* global = "_global";

void TakeOver(ComponentSettingsBase& settings, ComponentSettingsBase& defaults) {
    std::vector<FieldEntry> own = CollectFields(settings);
    std::vector<FieldEntry> theirs = CollectFields(defaults);
    for (std::size_t i = 0; i < own.size(); ++i) {
        if (GivenFields::Has(settings, own[i].name)) continue;
        own[i].type->copy(own[i].field, theirs[i].field, {});
    }
}

}  // namespace

void ComponentSettingsBase::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("gotUniqueSettings", gotUniqueSettings);
}

void ComponentSettingsBase::Init(iComponent* component, const DatabaseEntry* entry,
                                 const std::string& category) {
    owner = component;
    data = entry;
    // A row begins as its category has it, and a category as the table has it.
    if (entry) {
        TakeOver(*this, *component->GetDefaults(category));
    } else if (category != global) {
        TakeOver(*this, *component->GetDefaults());
    }
    OnInit();
    categoryKey = category;
}

iComponent* ComponentSettingsBase::Owner() const {
    return owner;
}
void ComponentSettingsBase::SetOwner(iComponent* component) {
    owner = component;
}

// Settings made before they had a category tell it by their name: "def_KEY_SHORT", "def_SHORT" or "ID_SHORT".
std::string ComponentSettingsBase::GetCategory() const {
    if (!categoryKey.empty()) return categoryKey;
    std::vector<std::string> parts = Text::Split(name, '_');
    if (parts[0] == "def") {
        categoryKey = parts.size() == 3 ? parts[1] : global;
    } else if (const EntityData* row =
                   EntityDatabase::instance()->Item(ParseInteger<int>(parts[0]).value_or(-1))) {
        categoryKey = row->GetCategoryKey();
    }
    return categoryKey;
}

void ComponentSettingsBase::Destroy() {
    Log::Info("Settings with name " + name + " destroyed.");
    if (owner) owner->RemoveSettings(this);
    DestroyNow(this);
}
