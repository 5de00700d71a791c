// Saving and loading a profile, against the same bytes packed, locked and written by the plain libraries.
#include <fcntl.h>
#include <unistd.h>
#include <zip.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <random>
#include <string>

#include "bench/SampleTown.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"

namespace {

using Clock = std::chrono::steady_clock;

double MillisecondsSince(Clock::time_point start) {
    return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
}

// Builds the town up to so many entities, as a player would have over the years.
void Build(int count) {
    EntitiesController* entities = Player::Current()->Entities;
    std::vector<EntityData*> rows = Content::All<EntityData>();
    std::mt19937 random(1);
    while (int(entities->GetEntities().size()) < count) {
        Vector3 place(float(random() % 48) / 2, 0, float(random() % 48) / 2);
        EntityBase::Create(rows[random() % rows.size()], place, entities->GetNextID(false), entities);
    }
}

// What the libraries need for the same document, without any of our code.
void StorePlainly(const TextMap& document, const std::string& folder) {
    zip_source_t* archive = zip_source_buffer_create(nullptr, 0, 0, nullptr);
    zip_source_keep(archive);
    zip_t* zip = zip_open_from_source(archive, ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const auto& [key, text] : document) {
        zip_source_t* bytes = zip_source_buffer(zip, text.data(), text.size(), 0);
        auto index = zip_uint64_t(zip_file_add(zip, key.c_str(), bytes, ZIP_FL_ENC_UTF_8));
        zip_set_file_compression(zip, index, ZIP_CM_DEFLATE, 3);
        zip_file_set_encryption(zip, index, ZIP_EM_TRAD_PKWARE, "password");
    }
    zip_close(zip);
    zip_stat_t facts;
    zip_source_stat(archive, &facts);
    std::string packed(facts.size, '\0');
    zip_source_open(archive);
    zip_source_read(archive, packed.data(), packed.size());
    zip_source_close(archive);
    zip_source_free(archive);

    std::string path = folder + "/plain";
    int file = open((path + ".new").c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    if (write(file, packed.data(), packed.size()) < 0) std::perror("write");
    fsync(file);
    close(file);
    rename((path + ".new").c_str(), path.c_str());
    int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY);
    fsync(handle);
    close(handle);
}

void LoadPlainly(const std::string& folder) {
    zip_t* zip = zip_open((folder + "/plain").c_str(), ZIP_RDONLY, nullptr);
    zip_set_default_password(zip, "password");
    for (zip_int64_t i = 0; i < zip_get_num_entries(zip, 0); ++i) {
        zip_stat_t facts;
        zip_stat_index(zip, zip_uint64_t(i), 0, &facts);
        std::string text(facts.size, '\0');
        zip_file_t* file = zip_fopen_index(zip, zip_uint64_t(i), 0);
        zip_fread(file, text.data(), text.size());
        zip_fclose(file);
    }
    zip_discard(zip);
}

void Measure(int count, const std::string& folder) {
    Player* player = Player::Current();
    Build(count);
    double save = 1e9, worst = 0, plainSave = 1e9, load = 1e9, plainLoad = 1e9;
    for (int round = 0; round < 20; ++round) {
        auto start = Clock::now();
        player->Save();
        double time = MillisecondsSince(start);
        save = std::min(save, time);
        worst = std::max(worst, time);

        start = Clock::now();
        StorePlainly(Player::param(), folder);
        plainSave = std::min(plainSave, MillisecondsSince(start));

        start = Clock::now();
        player->Load();
        Frame::Step(0.001f);
        load = std::min(load, MillisecondsSince(start));
        for (int frame = 0; frame < 5; ++frame) Frame::Step(0.001f);

        start = Clock::now();
        LoadPlainly(folder);
        plainLoad = std::min(plainLoad, MillisecondsSince(start));
    }
    std::size_t size = 0;
    for (const auto& [key, text] : Player::param()) size += text.size();
    std::printf("%d entities, %.2f MB\n", count, double(size) / 1e6);
    std::printf("  saving  %.2f ms (at worst %.2f), plain %.2f ms: %.2f times as long\n", save, worst,
                plainSave, save / plainSave);
    std::printf("  loading %.2f ms, plain %.2f ms: %.2f times as long\n", load, plainLoad, load / plainLoad);
}

}  // namespace

int main() {
    SampleTown town;
    for (int count : {1000, 5000}) Measure(count, town.folder);
}
