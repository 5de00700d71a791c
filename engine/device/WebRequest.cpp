#include "engine/device/WebRequest.h"

#include <curl/curl.h>

#include <algorithm>

#include "engine/base/Text.h"

namespace {

std::vector<std::shared_ptr<WebRequest>>& Running() {
    static auto& running = *new std::vector<std::shared_ptr<WebRequest>>;
    return running;
}

// Made with the first request. Neither it nor the list is ever destroyed, since requests may be held by
// statics.
CURLM* Multi() {
    static CURLM* multi = [] {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        return curl_multi_init();
    }();
    return multi;
}

constexpr long longestChain = 5;  // of redirects

}  // namespace

struct WebRequest::Transfer {
    CURL* handle = curl_easy_init();
    curl_mime* form = nullptr;

    ~Transfer() {
        curl_multi_remove_handle(Multi(), handle);
        curl_easy_cleanup(handle);
        curl_mime_free(form);
    }
};

// Fewer bytes than were given end the transfer with an error.
std::size_t WebRequest::Receive(char* bytes, std::size_t size, std::size_t count, void* request) {
    auto* self = static_cast<WebRequest*>(request);
    std::size_t length = size * count;
    if (length > self->limit - self->reply.size()) return 0;
    self->reply.append(bytes, length);
    return length;
}

WebRequest::WebRequest(const std::string& address, float timeout, std::size_t limit)
    : transfer(std::make_unique<Transfer>()), limit(limit) {
    CURL* handle = transfer->handle;
    curl_easy_setopt(handle, CURLOPT_URL, address.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, longestChain);
    // A redirect must not give up what encryption protects.
    bool isSecure = Text::Lower(address).starts_with("https:");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, isSecure ? "https" : "http,https");
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, long(timeout * 1000));
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, Receive);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(handle, CURLOPT_PRIVATE, this);
}

WebRequest::~WebRequest() = default;

std::shared_ptr<WebRequest> WebRequest::Start(std::shared_ptr<WebRequest> request) {
    Running().push_back(request);
    curl_multi_add_handle(Multi(), request->transfer->handle);
    return request;
}

std::shared_ptr<WebRequest> WebRequest::Get(const std::string& address, float timeout, std::size_t limit) {
    return Start(std::shared_ptr<WebRequest>(new WebRequest(address, timeout, limit)));
}

bool WebRequest::CanPost(const std::string& address) {
    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), curl_url_cleanup);
    if (curl_url_set(parts.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK) return false;
    auto is = [&](CURLUPart part, std::initializer_list<std::string_view> accepted) {
        char* text = nullptr;
        curl_url_get(parts.get(), part, &text, 0);
        const bool isFound = text && std::ranges::count(accepted, text) > 0;
        curl_free(text);
        return isFound;
    };
    return is(CURLUPART_SCHEME, {"https"}) ||
           (is(CURLUPART_SCHEME, {"http"}) && is(CURLUPART_HOST, {"localhost", "127.0.0.1", "[::1]"}));
}

std::shared_ptr<WebRequest> WebRequest::Post(const std::string& address, const WebForm& form, float timeout,
                                             std::size_t limit) {
    std::shared_ptr<WebRequest> request(new WebRequest(address, timeout, limit));
    if (!CanPost(address)) {
        Start(request)->Finish("Nothing is posted without https");
        return request;
    }
    CURL* handle = request->transfer->handle;
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    if (form.binaryName.empty()) {
        std::string body;
        auto append = [&](const std::string& text) {
            char* escaped = curl_easy_escape(handle, text.c_str(), int(text.size()));
            body += escaped;
            curl_free(escaped);
        };
        for (const auto& [name, text] : form.fields) {
            if (!body.empty()) body += '&';
            append(name);
            body += '=';
            append(text);
        }
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE, long(body.size()));
        curl_easy_setopt(handle, CURLOPT_COPYPOSTFIELDS, body.c_str());
        return Start(std::move(request));
    }
    curl_mime* mime = request->transfer->form = curl_mime_init(handle);
    auto add = [&](const std::string& name, const std::string& bytes) {
        curl_mimepart* part = curl_mime_addpart(mime);
        curl_mime_name(part, name.c_str());
        curl_mime_data(part, bytes.data(), bytes.size());
        return part;
    };
    for (const auto& [name, text] : form.fields) add(name, text);
    curl_mimepart* file = add(form.binaryName, form.binary);
    curl_mime_filename(file, (form.binaryName + ".dat").c_str());
    curl_mime_type(file, "application/octet-stream");
    curl_easy_setopt(handle, CURLOPT_MIMEPOST, mime);
    return Start(std::move(request));
}

void WebRequest::Step() {
    if (Running().empty()) return;
    int active;
    curl_multi_perform(Multi(), &active);
    int left;
    while (CURLMsg* message = curl_multi_info_read(Multi(), &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        CURLcode result = message->data.result;
        WebRequest* request = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &request);
        long status = 0;
        curl_easy_getinfo(message->easy_handle, CURLINFO_RESPONSE_CODE, &status);
        std::string failure;
        if (result != CURLE_OK) {
            failure = curl_easy_strerror(result);
        } else if (status >= 400) {
            failure = "The server answered " + std::to_string(status);
        }
        request->Finish(std::move(failure));
    }
}

void WebRequest::Finish(std::string failure) {
    transfer.reset();
    error = std::move(failure);
    // Perhaps nobody else holds it any more.
    std::erase_if(Running(), [this](const auto& other) { return other.get() == this; });
}

void WebRequest::Cancel() {
    if (!IsDone()) Finish("Cancelled");
}
