#pragma once

#include <httplib.h>

#include <memory>
#include <stdexcept>
#include <string>
#include <thread>

// A web server on this machine for one test. Port 0 is any that is free.
class TestServer {
public:
    explicit TestServer(std::unique_ptr<httplib::Server> kind = std::make_unique<httplib::Server>(),
                        int wantedPort = 0)
        : server(std::move(kind)), port(wantedPort) {
        if (port == 0) {
            port = server->bind_to_any_port("127.0.0.1");
        } else if (!server->bind_to_port("127.0.0.1", port)) {
            throw std::runtime_error("The port is taken: " + std::to_string(port));
        }
        server->set_keep_alive_max_count(1);  // an idle connection would hold up the end of the test
    }
    ~TestServer() { Stop(); }

    // After the last handler has been set.
    void Start() {
        thread = std::thread([this] { server->listen_after_bind(); });
        while (!server->is_running()) std::this_thread::yield();
    }
    // A derived class calls it before what its handlers use is destroyed.
    void Stop() {
        server->stop();
        if (thread.joinable()) thread.join();
    }
    std::string Address(const std::string& path, const std::string& scheme = "http") const {
        return scheme + "://127.0.0.1:" + std::to_string(port) + path;
    }
    httplib::Server* operator->() { return server.get(); }

private:
    std::unique_ptr<httplib::Server> server;
    int port;
    std::thread thread;
};
