/*
 * Packs entries into an encrypted zip archive in memory and unpacks such archives again, using
 * libzip. Both ways wrap the bytes in a source and open an archive on it; smart pointers release
 * both when Fail throws. Packing reads its result back from the source after the archive is
 * closed, so the source has to outlive it.
 */
#include "engine/device/Archive.h"

#include <zip.h>

#include <memory>
#include <stdexcept>

namespace {

constexpr int deflateLevel = 3;

// Discarding closes an archive without writing it, which is what an error on the way needs.
struct ZipCloser {
    void operator()(zip_t* zip) const { zip_discard(zip); }
};
using Zip = std::unique_ptr<zip_t, ZipCloser>;

struct SourceCloser {
    void operator()(zip_source_t* source) const { zip_source_free(source); }
};
using Source = std::unique_ptr<zip_source_t, SourceCloser>;

[[noreturn]] void Fail(const std::string& what, const char* why) {
    throw std::runtime_error(what + ": " + why);
}

// The source outlives the archive, which holds a share of its own.
Zip Open(const Source& source, int flags) {
    zip_error_t error;
    zip_error_init(&error);
    // The opened archive takes over one reference. This extra one leaves the caller's intact, and
    // is given back below if opening fails.
    zip_source_keep(source.get());
    Zip zip(zip_open_from_source(source.get(), flags, &error));
    if (!zip) {
        zip_source_free(source.get());
        // Copied first, as the message belongs to the error that is cleaned up next.
        std::string why = zip_error_strerror(&error);
        zip_error_fini(&error);
        Fail("Not a zip archive", why.c_str());
    }
    return zip;
}

}  // namespace

std::string Archive::Pack(const std::vector<Entry>& entries, const std::string& password) {
    Source archive(zip_source_buffer_create(nullptr, 0, 0, nullptr));
    Zip zip = Open(archive, ZIP_CREATE | ZIP_TRUNCATE);
    for (const Entry& entry : entries) {
        // The bytes are not copied. They are read when the archive is closed, so the entries must
        // stay unchanged until then.
        zip_source_t* bytes = zip_source_buffer(zip.get(), entry.bytes.data(), entry.bytes.size(), 0);
        zip_int64_t index = zip_file_add(zip.get(), entry.name.c_str(), bytes, ZIP_FL_ENC_UTF_8);
        // An archive takes over the source only when adding succeeds.
        if (index < 0) zip_source_free(bytes);
        if (index < 0 ||
            zip_set_file_compression(zip.get(), zip_uint64_t(index), ZIP_CM_DEFLATE, deflateLevel) != 0 ||
            zip_file_set_encryption(zip.get(), zip_uint64_t(index), ZIP_EM_TRAD_PKWARE, password.c_str()) !=
                0) {
            Fail("Can't pack \"" + entry.name + "\"", zip_strerror(zip.get()));
        }
    }
    // Compression and encryption happen here. On failure the archive stays open, so its message
    // can still be read and the pointer still discards it.
    if (zip_close(zip.get()) != 0) Fail("Can't pack", zip_strerror(zip.get()));
    zip.release();  // closed

    std::string packed;
    zip_stat_t facts;
    // The source now holds the finished archive. A short read falls through to the failure below.
    if (zip_source_stat(archive.get(), &facts) == 0 && zip_source_open(archive.get()) == 0) {
        packed.resize(facts.size);
        zip_int64_t count = zip_source_read(archive.get(), packed.data(), packed.size());
        zip_source_close(archive.get());
        if (count == zip_int64_t(packed.size())) return packed;
    }
    Fail("Can't pack", zip_error_strerror(zip_source_error(archive.get())));
}

std::vector<Archive::Entry> Archive::Unpack(std::string_view archive, const std::string& password,
                                            Limits limits) {
    if (archive.empty()) Fail("Not a zip archive", "it is empty");
    // Refers to the caller's bytes without copying them.
    Source source(zip_source_buffer_create(archive.data(), archive.size(), 0, nullptr));
    Zip zip = Open(source, ZIP_RDONLY);
    zip_set_default_password(zip.get(), password.c_str());
    std::size_t count = std::size_t(zip_get_num_entries(zip.get(), 0));
    if (count > limits.entries) Fail("Can't unpack", "too many entries");

    std::vector<Entry> entries;
    // Shared by all entries: what one takes is missing for the next.
    std::size_t room = limits.unpackedSize;
    for (std::size_t i = 0; i < count; ++i) {
        const char* name = zip_get_name(zip.get(), i, 0);
        std::string what = std::string("Can't unpack \"") + (name ? name : "") + "\"";
        using File = std::unique_ptr<zip_file_t, int (*)(zip_file_t*)>;
        // An entry without a name is not opened and fails like one that can't be.
        File file(name ? zip_fopen_index(zip.get(), i, 0) : nullptr, zip_fclose);
        if (!file) Fail(what, zip_strerror(zip.get()));
        Entry& entry = entries.emplace_back(Entry{name, {}});
        // The size that the archive states may be wrong; only what really comes out counts.
        char block[65536];
        zip_int64_t read;
        while ((read = zip_fread(file.get(), block, sizeof block)) > 0) {
            // Compared before subtracting, since room is unsigned and would wrap around: with 100
            // bytes left, a block of 101 ends here.
            if (std::size_t(read) > room) Fail(what, "too large");
            room -= std::size_t(read);
            entry.bytes.append(block, std::size_t(read));
        }
        // The end of an entry is also where its checksum is compared.
        if (read < 0) Fail(what, zip_file_strerror(file.get()));
    }
    return entries;
}
