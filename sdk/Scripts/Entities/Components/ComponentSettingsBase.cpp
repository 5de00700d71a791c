#include "sdk/Scripts/Entities/Components/ComponentSettingsBase.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Components/iComponent.h"

void ComponentSettingsBase::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("gotUniqueSettings", gotUniqueSettings);
}

void ComponentSettingsBase::Init(iComponent* component, const DatabaseEntry* entry,
                                 const std::string& category) {
    owner = component;
    data = entry;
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
        categoryKey = parts.size() == 3 ? parts[1] : "_global";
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
