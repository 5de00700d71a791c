#include "engine/device/WebRequest.h"

#include <doctest/doctest.h>
#include <openssl/rsa.h>
#include <openssl/x509.h>

#include <atomic>
#include <chrono>

#include "tests/TestServer.h"

namespace {

void Finish(const std::shared_ptr<WebRequest>& request) {
    auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (!request->IsDone() && std::chrono::steady_clock::now() < limit) {
        WebRequest::Step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    REQUIRE(request->IsDone());
}

}  // namespace

TEST_CASE("Forms reach the server field by field") {
    TestServer server;
    server->Post("/form", [](const httplib::Request& request, httplib::Response& response) {
        std::string answer;
        for (const auto& [name, text] : request.params) answer += name + "=" + text + ";";
        for (const auto& [name, file] : request.files) answer += name + "=" + file.content + ";";
        response.set_content(answer, "text/plain");
    });
    server.Start();

    WebForm form;
    form.fields = {{"mode", "SAVE"}, {"userID", "a&b=ü +"}};
    auto request = WebRequest::Post(server.Address("/form"), form);
    Finish(request);
    CHECK(request->Error() == "");
    CHECK(request->Reply() == "mode=SAVE;userID=a&b=ü +;");

    form.binaryName = "file";
    form.binary = std::string("\0\xff\r\n--", 6);
    request = WebRequest::Post(server.Address("/form"), form);
    Finish(request);
    CHECK(request->Reply() == "file=" + form.binary + ";mode=SAVE;userID=a&b=ü +;");
}

TEST_CASE("A download arrives whole, and every failure is told") {
    std::string picture(3000000, '\0');
    TestServer server;
    server->Get("/picture", [&](const httplib::Request&, httplib::Response& response) {
        response.set_content(picture, "image/png");
    });
    server->Get("/slow", [&](const httplib::Request&, httplib::Response&) {
        std::this_thread::sleep_for(std::chrono::milliseconds(500));
    });
    server.Start();

    auto request = WebRequest::Get(server.Address("/picture"));
    Finish(request);
    CHECK(request->Reply() == picture);
    CHECK(request->Error() == "");

    request = WebRequest::Get(server.Address("/missing"));
    Finish(request);
    CHECK(request->Error() == "The server answered 404");

    request = WebRequest::Get(server.Address("/slow"), 0.05f);
    Finish(request);
    CHECK(request->Error() != "");

    request = WebRequest::Get(server.Address("/slow"));
    request->Cancel();
    CHECK(request->IsDone());
    CHECK(request->Error() == "Cancelled");

    request = WebRequest::Get("file:///etc/hostname");
    Finish(request);
    CHECK(request->Error() != "");
    CHECK(request->Reply() == "");
}

TEST_CASE("Redirects end, and never lead what is posted to where others can read it") {
    std::atomic<int> visits = 0;
    TestServer server;
    server->Get("/round", [&](const httplib::Request&, httplib::Response& response) {
        ++visits;
        response.set_redirect("/round");
    });
    server->Post("/away", [&](const httplib::Request&, httplib::Response& response) {
        response.set_redirect(server.Address("/taken"), 307);
    });
    server->Post("/taken", [&](const httplib::Request&, httplib::Response&) { ++visits; });
    server.Start();
    auto request = WebRequest::Get(server.Address("/round"));
    Finish(request);
    CHECK(request->Error() != "");
    CHECK(visits == 6);

    request = WebRequest::Post(server.Address("/away"), {{{"imei", "1"}}, "", ""});
    Finish(request);
    CHECK(request->Error() != "");
    CHECK(visits == 6);
    CHECK(WebRequest::Post("http://town.invalid/", {})->IsDone());

    for (const char* open : {"https://a/b", "HTTPS://a", "http://localhost:8080/yoj/", "http://[::1]/"}) {
        CAPTURE(open);
        CHECK(WebRequest::CanPost(open));
    }
    for (const char* closed :
         {"http://a/b", "http://localhost.a/", "http://localhost@a/", "http://127.0.0.1.a/",
          "http://a#@localhost/", "ftp://localhost/", "localhost/b", ""}) {
        CAPTURE(closed);
        CHECK_FALSE(WebRequest::CanPost(closed));
    }
}

TEST_CASE("A server that nobody vouches for is refused") {
    EVP_PKEY* key = EVP_RSA_gen(2048);
    X509* certificate = X509_new();
    X509_set_version(certificate, 2);
    X509_gmtime_adj(X509_getm_notBefore(certificate), -1000);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 100000);
    X509_set_pubkey(certificate, key);
    X509_NAME* name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("127.0.0.1"),
                               -1, -1, 0);
    X509_set_issuer_name(certificate, name);
    X509_sign(certificate, key, EVP_sha256());

    bool asked = false;
    {
        TestServer server(std::make_unique<httplib::SSLServer>(certificate, key));
        server->Get("/", [&](const httplib::Request&, httplib::Response&) { asked = true; });
        server.Start();
        auto request = WebRequest::Get(server.Address("/", "https"));
        Finish(request);
        CHECK(request->Error().find("certificate") != std::string::npos);
    }
    CHECK_FALSE(asked);
    X509_free(certificate);
    EVP_PKEY_free(key);
}

TEST_CASE("An answer beyond its limit is an error, also one that was packed small") {
    TestServer server;
    server->Get("/long", [](const httplib::Request&, httplib::Response& response) {
        response.set_content(std::string(100000, 'x'), "text/plain");
    });
    server.Start();
    for (std::size_t limit : {99999u, 100000u}) {
        auto request = WebRequest::Get(server.Address("/long"), WebRequest::defaultTimeout, limit);
        Finish(request);
        CHECK((request->Error() == "") == (limit == 100000));
    }
}
