#pragma once

class JsonObject;

// A record that writes itself to a stored form, nearly always a JsonObject, and reads itself from one.
template <class T>
class ISerializable {
public:
    virtual ~ISerializable() = default;
    // Gives a new stored form.
    virtual T Serialize() = 0;
    // Called on a fresh record; must accept an absent stored form and missing keys.
    virtual void Deserialize(const T& data) = 0;

protected:
    ISerializable() = default;
    ISerializable(const ISerializable&) = default;
    ISerializable& operator=(const ISerializable&) = default;
};
