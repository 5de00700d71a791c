#pragma once

#include <string>
#include <vector>

#include "engine/base/ClassInfo.h"
#include "engine/base/Ref.h"
#include "engine/content/DataAsset.h"

class ComponentSettingsBase;
class Database;
class Sprite;
class iComponent;

// A row of the game database. Rows live as long as the program and are read-only while it runs, so they are
// passed around as plain pointers to const.
class DatabaseEntry : public DataAsset {
public:
    int id = -1;
    const Sprite* icon = nullptr;

    void Fields(FieldVisitor& fields) override;

    Database* Owner() const { return owner; }
    void SetOwner(Database* table) { owner = table; }
    bool IsChanged() const { return isChanged; }
    void SetChanged();
    void SetChangedCategory();
    virtual void Init() {}
    // A copy under a new id, with fresh settings of the same components.
    virtual DatabaseEntry* Duplicate(int newID) const;
    void ApplyGlobals();
    // For rows whose name and description players read: whether there are such texts.
    void CheckTexts() const;

    // One settings object for each component of the row's category.
    const std::vector<Ref<ComponentSettingsBase>>& SettingsList() const;
    // Classes of authored settings that no component of the category takes.
    std::vector<std::string> StraySettings() const;
    ComponentSettingsBase* GetSettings(const iComponent* component) const;
    // Of exactly this class.
    template <class T>
    T* GetSettings() const {
        return static_cast<T*>(GetSettings(ClassInfo::Of<T>()));
    }
    ComponentSettingsBase* GetSettings(const ClassInfo& exactClass) const;

    // None when rows of this category carry no components.
    virtual const std::vector<Ref<iComponent>>* ComponentList() const = 0;
    virtual std::string GetCategoryKey() const = 0;
    virtual std::uint8_t GetCategoryID() const = 0;
    virtual void SetCategory(std::uint8_t category) = 0;

protected:
    void Teardown() override;
    void SettingsFree();

    mutable std::vector<Ref<ComponentSettingsBase>> settingsList;

private:
    Database* owner = nullptr;
    mutable bool isChanged = true;
};
