/*
 * Each call makes a writer or reader of its own, so no state passes between calls.
 */
#include "sdk/Scripts/Tools/JsonText.h"

#include "sdk/Scripts/Tools/JsonReader.h"
#include "sdk/Scripts/Tools/JsonWriter.h"

std::string JsonText::Serialize(const LooseValue& value) {
    JsonWriter writer;
    writer.Write(value);
    return writer.Take();
}

LooseValue JsonText::Deserialize(std::string_view text) {
    return JsonReader(text).Read();
}
