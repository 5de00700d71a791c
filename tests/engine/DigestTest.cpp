#include "engine/device/Digest.h"

#include <doctest/doctest.h>

TEST_CASE("Base64 and back") {
    struct {
        std::string bytes, text;
    } cases[] = {{"", ""},
                 {"f", "Zg=="},
                 {"fo", "Zm8="},
                 {"foo", "Zm9v"},
                 {"\xff\xfe\xfb", "//77"},
                 {std::string(2, '\0'), "AAA="}};
    for (const auto& [bytes, text] : cases) {
        CHECK(Digest::ToBase64(bytes) == text);
        CHECK(Digest::FromBase64(text) == bytes);
        CHECK(Digest::FromBase64(text.substr(0, text.find('='))) == bytes);
    }
    CHECK(Digest::FromBase64("Zm9v\r\nZg==\n") == "foof");
    for (const char* wrong : {"Z", "Zm9v!", "Zg==Zg==", "Zg=", "Zm9v=", "Z-8_"}) {
        CAPTURE(wrong);
        CHECK_FALSE(Digest::FromBase64(wrong).has_value());
    }
}

TEST_CASE("MD5 in lower-case hexadecimal digits") {
    CHECK(Digest::Md5("") == "d41d8cd98f00b204e9800998ecf8427e");
    CHECK(Digest::Md5("message digest") == "f96b697d7cb7938d525a2f31aaf161d0");
}
