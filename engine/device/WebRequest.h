#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

// The fields of a form in the order in which they are sent.
struct WebForm {
    std::vector<std::pair<std::string, std::string>> fields;
    // One field of bytes, sent as a file; none while it has no name.
    std::string binaryName;
    std::string binary;
};

// A request to a web server. It moves on with each frame until it `IsDone`, even when nobody holds it any
// more. Certificates are checked as usual.
class WebRequest {
public:
    // What an answer may hold once it is unpacked; a longer one is an error.
    static constexpr std::size_t defaultLimit = 16 << 20;
    // In seconds.
    static constexpr float defaultTimeout = 60;

    static std::shared_ptr<WebRequest> Get(const std::string& address, float timeout = defaultTimeout,
                                           std::size_t limit = defaultLimit);
    // What is posted is the player's own, so it goes by https or to this machine; all else fails at once.
    static std::shared_ptr<WebRequest> Post(const std::string& address, const WebForm& form,
                                            float timeout = defaultTimeout, std::size_t limit = defaultLimit);
    static bool CanPost(const std::string& address);
    // Called once a frame by the engine.
    static void Step();

    bool IsDone() const { return !transfer; }
    // Why it failed, an answer of 400 or above included; empty when all went well.
    const std::string& Error() const { return error; }
    // The answer, as text or as bytes.
    const std::string& Reply() const { return reply; }

    // Ends it with an error.
    void Cancel();

    ~WebRequest();
    WebRequest(const WebRequest&) = delete;
    WebRequest& operator=(const WebRequest&) = delete;

private:
    struct Transfer;
    WebRequest(const std::string& address, float timeout, std::size_t limit);
    static std::size_t Receive(char* bytes, std::size_t size, std::size_t count, void* request);
    static std::shared_ptr<WebRequest> Start(std::shared_ptr<WebRequest> request);
    void Finish(std::string failure);

    std::unique_ptr<Transfer> transfer;  // none once done
    std::string error;
    std::string reply;
    std::size_t limit;
};
