/*
 * Passes the fields of a list of named prefabs to a visitor and copies the names out in list
 * order, keeping empty and repeated ones.
 */
#include "sdk/Scripts/Tools/CharacterPrefabs.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

void CharacterPrefabs::Character::Fields(FieldVisitor& fields) {
    fields("Name", Name)("Prefab", Prefab);
}

void CharacterPrefabs::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Prefabs", Prefabs);
}

std::vector<std::string> CharacterPrefabs::GetNames() const {
    std::vector<std::string> names;
    for (const Character& character : Prefabs) names.push_back(character.Name);
    return names;
}

std::vector<std::string> CharacterPrefabs::GetNamesWithNull() const {
    std::vector<std::string> names = GetNames();
    // Shifts every name by one: the character at position 0 of Prefabs has its name at 1 here.
    names.insert(names.begin(), "Default");
    return names;
}
