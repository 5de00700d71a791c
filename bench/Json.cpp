// Reading and writing the text of a large profile, against the document tree of rapidjson.
#define NDEBUG  // without the checks of a debugging build
#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <random>
#include <string>

#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/JsonObject.h"

namespace {

// Buildings, stacks and quests in the proportions of a grown town.
std::string MakeProfile() {
    std::mt19937 random(1);
    const char* states[] = {"Normal", "Building", "Producing", "Blocked"};
    const char* names[] = {"Bakery", "Windmill by the river", "Caf\u00e9 \"Chez nous\"", "Old oak"};
    JsonArray entities;
    for (int i = 0; i < 9000; ++i) {
        JsonArray queue;
        for (unsigned n = random() % 4; n > 0; --n) {
            queue.Add(JsonObject{{"n", int(random() % 900)}, {"c", int(random() % 50)}});
        }
        JsonObject production{{"t", 1450000000 + int(random() % 10000000)},
                              {"sp", double(random() % 100000) / 1000},
                              {"queue", queue}};
        entities.Add(JsonObject{{"eId", int(random() % 3000)},
                                {"st", states[random() % 4]},
                                {"x", float(random() % 40000) / 64 - 300},
                                {"y", float(random() % 40000) / 64 - 300},
                                {"nm", names[random() % 4]},
                                {"fl", random() % 2 == 0},
                                {"q", nullptr},
                                {"prod", production},
                                {"description", "key_building_description_" + std::to_string(i)}});
    }
    return JsonObject{{"en", entities}}.ToJson();
}

// The fastest of many rounds, in milliseconds; the rivals take turns, so that both meet the same machine.
template <class Ours, class Theirs>
void Compare(const char* title, Ours ours, Theirs theirs) {
    auto measure = [](auto& work, double& best) {
        auto start = std::chrono::steady_clock::now();
        work();
        std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
        best = std::min(best, time.count());
    };
    double ourTime = 1e9;
    double theirTime = 1e9;
    for (int i = 0; i < 60; ++i) {
        measure(ours, ourTime);
        measure(theirs, theirTime);
    }
    std::printf("%s: %.2f ms, rapidjson %.2f ms, %.2f times as fast\n", title, ourTime, theirTime,
                theirTime / ourTime);
}

}  // namespace

int main() {
    const std::string text = MakeProfile();
    std::printf("A profile of %.2f MB\n", double(text.size()) / 1e6);

    Compare(
        "Reading", [&] { JsonObject::FromJson(text); },
        [&] {
            rapidjson::Document document;
            document.Parse(text.data(), text.size());
        });

    JsonObject profile = JsonObject::FromJson(text);
    rapidjson::Document document;
    document.Parse(text.data(), text.size());
    Compare(
        "Writing", [&] { profile.ToJson(); },
        [&] {
            rapidjson::StringBuffer buffer;
            rapidjson::Writer<rapidjson::StringBuffer> writer(buffer);
            document.Accept(writer);
            std::string written(buffer.GetString(), buffer.GetSize());
        });
}
