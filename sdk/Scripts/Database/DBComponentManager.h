#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "sdk/Scripts/Entities/Components/iComponent.h"

// The component descriptors of one table.
class DBComponentManager : public DataAsset {
public:
    void Fields(FieldVisitor& fields) override;

    // One of a class; a second one changes nothing and is logged.
    iComponent* AddComponent(const ClassInfo& type);
    void AddComponent(iComponent* component);
    // Made when missing.
    iComponent* RequestComponent(const ClassInfo& type);
    const std::vector<Ref<iComponent>>& GetComponents() const { return _components; }
    // Of exactly this class.
    iComponent* GetComponent(const ClassInfo& type) const;
    template <class T>
    T* GetComponent() const {
        return static_cast<T*>(GetComponent(ClassInfo::Of<T>()));
    }
    void RemoveComponent(iComponent* component);

private:
    std::vector<Ref<iComponent>> _components;
};
