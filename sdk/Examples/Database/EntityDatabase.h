#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Database/Database.h"

class EntityBase;
class StationRequest;

class EntityDatabase : public Database {
public:
    using Rows = std::vector<const EntityData*>;
    using ItemRows = std::vector<const ItemData*>;

    struct CategorySettings {
        const Sprite* Icon = nullptr;
        TypeSerialized CustomBehaviour;
        EntityCategory category = EntityCategory::None;
        EntityCategory parentCategory = EntityCategory::None;
        std::vector<Ref<iComponent>> Components;
        // What the rows of the category begin with.
        std::vector<Ref<ComponentSettingsBase>> settings;

        void Fields(FieldVisitor& fields);
        // Adds what a behaviour class says it needs, with its text "components".
        static void CheckRequiredComponents(const ClassInfo* behaviour,
                                            std::vector<Ref<iComponent>>& components);
    };

    // What a new level brings.
    struct NewsReport {
        struct EntityCapacity {
            const EntityData* Entity;
            int Count;
        };
        Rows NewEntities;
        ItemRows NewReceipes;
        std::vector<EntityCapacity> IncreasedCapacity;
        Rows Unlocked;
    };

    // A building that stands from the start and is of use only once it is repaired.
    class IUnlockable {
    public:
        virtual ~IUnlockable() = default;
        virtual int GetUnlockLevel() const = 0;
        virtual bool IsRepaired() const = 0;
        Event<IUnlockable*> OnRepaired;
    };
    // Still waits for its repair.
    static bool IsRuin(const EntityBase* entity);

    // A trading post whose carrier takes goods away and brings the pay.
    class IStation {
    public:
        using Requests = std::vector<std::shared_ptr<StationRequest>>;

        virtual ~IStation() = default;
        // The present batch; a place may be empty.
        virtual const Requests& GetRequests() const = 0;
        // Seconds that the carrier is away.
        virtual int Cooldown() const = 0;
        // When the carrier is due back, on the game's clock; 0 or less when it isn't away.
        virtual std::int64_t NextArriveTime() const = 0;
        // Brings the carrier back now.
        virtual bool SpeedUp() = 0;
        virtual SceneObject* GetViewObject() const = 0;
        // ---- Names of texts ----
        virtual std::string GetTitleTag() const = 0;
        virtual std::string GetArriveTag() const = 0;
        virtual std::string GetButtonTag() const = 0;
    };

    TypeSerialized DefaultBehaviour;
    // What all rows begin with.
    std::vector<Ref<ComponentSettingsBase>> settings;
    std::vector<CategorySettings> categorySettings;

    static Ref<EntityDatabase> instance();

    void Fields(FieldVisitor& fields) override;
    void AfterLoad() override;

    const EntityData* Item(int id) const;
    const EntityData* Item(std::string_view name) const { return GetByName(name); }
    const EntityData* GetByName(std::string_view name) const;
    Rows GetByCategory(EntityCategory category) const;
    Rows GetByCategory(std::span<const EntityCategory> categories) const;
    template <class T>
    Rows GetByBehaviour() const {
        return GetByBehaviour(ClassInfo::Of<T>());
    }
    Rows GetByBehaviour(const ClassInfo& behaviour) const;
    const CategorySettings* GetSettings(EntityCategory category) const;
    std::string GetCategory(std::uint8_t index) const override;

    const EntityData* GetProducer(int itemId) const;
    Rows GetProducers(int itemId) const;
    ItemRows GetProduced(int entityId) const;
    Rows GetUsers(int itemId) const;
    static NewsReport GetNews(int level);

protected:
    const ClassInfo& RowClass() const override;
};

namespace Extensions {

// What the player's level has brought.
EntityDatabase::NewsReport GetLevelupNews(const Player* player);

}  // namespace Extensions
