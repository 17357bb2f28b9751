/*
 * Runs requests with curl's multi interface. Get and Post set up a Transfer and add it to a shared
 * list; its data moves while Poll runs, which also completes finished transfers and ends those
 * that exceed a timeout. GetBlocking sets up the same Transfer but performs it at once and never
 * lists it, so the two adjustable timeouts don't apply to it. The caller shares the DataRequest
 * with the Transfer and can keep it after the Transfer is gone.
 */
#include "platform/services/Http.h"

#include <curl/curl.h>

#include <chrono>
#include <list>
#include <memory>

#include "platform/base/Format.h"
#include "platform/base/Log.h"

namespace {

using SteadyClock = std::chrono::steady_clock;

// Everything that curl needs during one request. curl keeps pointers to this object, its form and
// its headers, so it stays at one address in a unique_ptr and can't be copied.
struct Transfer {
    DataRequestPtr request = std::make_shared<DataRequest>();
    std::string form;
    size_t maxResponseSize = size_t{64} << 20;
    const SteadyClock::time_point start = SteadyClock::now();
    curl_off_t transferredBytes = 0;                            // bytes sent and received so far
    SteadyClock::time_point lastActivity = SteadyClock::now();  // time at which data was last sent or received
    curl_slist* requestHeaders = nullptr;
    CURL* handle = nullptr;

    Transfer() = default;
    Transfer(const Transfer&) = delete;
    ~Transfer() {
        // The handle goes first, since it still refers to the headers.
        curl_easy_cleanup(handle);
        curl_slist_free_all(requestHeaders);
    }
};

std::list<std::unique_ptr<Transfer>> transfers;
std::chrono::duration<double> idleTimeout(20);
std::chrono::duration<double> totalTimeout(300);

size_t OnDataReceived(char* bytes, size_t size, size_t count, void* data) {
    const auto& transfer = *static_cast<Transfer*>(data);
    // Checked before appending, so the stored bytes never exceed the limit. The abort reaches
    // CompleteRequest as a curl error, which clears what was received so far.
    if (transfer.request->bytes.size() + size * count > transfer.maxResponseSize)
        return 0;  // returning 0 aborts the transfer
    transfer.request->bytes.append(bytes, size * count);
    return size * count;
}

// curl calls this even while nothing arrives, so only a change of the byte total counts as
// activity; Poll compares lastActivity with idleTimeout. Returning 0 lets the transfer continue.
int OnProgress(void* data, curl_off_t, curl_off_t received, curl_off_t, curl_off_t sent) {
    auto& transfer = *static_cast<Transfer*>(data);
    if (received + sent != transfer.transferredBytes) {
        transfer.transferredBytes = received + sent;
        transfer.lastActivity = SteadyClock::now();
    }
    return 0;
}

// If curl gives no handle, the Transfer is still returned: further curl_easy_setopt calls on null
// just return an error, and the request then completes with CURLE_FAILED_INIT.
std::unique_ptr<Transfer> CreateTransfer(const std::string& address) {
    static const CURLcode initResult = curl_global_init(CURL_GLOBAL_DEFAULT);
    auto transfer = std::make_unique<Transfer>();
    transfer->request->address = address;
    CURL* handle = transfer->handle = initResult == CURLE_OK ? curl_easy_init() : nullptr;
    if (!handle) return transfer;
    // Lets Poll find the Transfer from the handle in curl's message.
    curl_easy_setopt(handle, CURLOPT_PRIVATE, transfer.get());
    curl_easy_setopt(handle, CURLOPT_URL, address.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    // Cancelling a request doesn't wait for a pending DNS lookup.
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &OnDataReceived);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, transfer.get());
    curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, &OnProgress);
    curl_easy_setopt(handle, CURLOPT_XFERINFODATA, transfer.get());
    // Through a proxy, a loopback address would mean the proxy's own machine.
    if (Http::IsLoopback(address)) curl_easy_setopt(handle, CURLOPT_NOPROXY, "*");
    return transfer;
}

void FollowRedirects(CURL* handle) {
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
}

std::string ErrorText(CURLcode result) {
    switch (result) {
        case CURLE_URL_MALFORMAT:
        case CURLE_UNSUPPORTED_PROTOCOL: return "服务器地址有误";
        case CURLE_COULDNT_RESOLVE_HOST:
        case CURLE_COULDNT_RESOLVE_PROXY:
        case CURLE_COULDNT_CONNECT: return "无法连接服务器,请检查网络";
        case CURLE_OPERATION_TIMEDOUT: return "服务器没有响应,请稍后重试";
        case CURLE_SSL_CONNECT_ERROR:
        case CURLE_PEER_FAILED_VERIFICATION: return "无法确认服务器的身份";
        default: return "与服务器的连接中断,请重试";
    }
}

void CompleteRequest(Transfer& transfer, CURLcode result) {
    DataRequest& request = *transfer.request;
    long status = 0;
    if (transfer.handle) curl_easy_getinfo(transfer.handle, CURLINFO_RESPONSE_CODE, &status);
    // For curl, a response such as 404 is a success, so the status is checked separately. A post
    // answered with 302 fails here too, since only the GET requests follow redirects.
    if (result != CURLE_OK)
        request.error = ErrorText(result);
    else if (status < 200 || status >= 300)
        request.error = Format("服务器返回错误({0})", status);
    if (request.Failed()) {
        request.bytes.clear();
        // The query string isn't logged, since it may contain secrets.
        Log::Warning(Format("HTTP {0} {1}: {2}", status, request.address.substr(0, request.address.find('?')),
                            curl_easy_strerror(result)));
    }
    request.isDone = true;
}

CURLM* CurlMultiHandle() {
    static CURLM* const multi = curl_multi_init();
    return multi;
}

// The list takes ownership only if curl accepted the handle. Otherwise the request completes at
// once, so callers get a finished request with an error instead of null.
DataRequestPtr StartTransfer(std::unique_ptr<Transfer> transfer) {
    DataRequestPtr request = transfer->request;
    if (transfer->handle && curl_multi_add_handle(CurlMultiHandle(), transfer->handle) == CURLM_OK)
        transfers.push_back(std::move(transfer));
    else
        CompleteRequest(*transfer, CURLE_FAILED_INIT);
    return request;
}

// Destroys the transfer, so the reference is invalid afterwards. The handle must leave the multi
// handle before the destructor cleans it up.
void EndTransfer(Transfer& transfer, CURLcode result) {
    CompleteRequest(transfer, result);
    curl_multi_remove_handle(CurlMultiHandle(), transfer.handle);
    transfers.remove_if([&](const auto& other) { return other.get() == &transfer; });
}

}  // namespace

DataRequestPtr Http::Get(const std::string& address) {
    auto transfer = CreateTransfer(address);
    FollowRedirects(transfer->handle);
    return StartTransfer(std::move(transfer));
}

DataRequestPtr Http::Post(const std::string& address, std::string form) {
    auto transfer = CreateTransfer(address);
    // curl doesn't copy the data given by CURLOPT_POSTFIELDS, so the form moves into the Transfer
    // before its address is passed on.
    transfer->form = std::move(form);
    transfer->maxResponseSize = size_t{16} << 20;
    // Use a new connection for each post: on a reused one that has just closed, curl would send the request again, and
    // the server might process it twice.
    curl_easy_setopt(transfer->handle, CURLOPT_FRESH_CONNECT, 1L);
    curl_easy_setopt(transfer->handle, CURLOPT_FORBID_REUSE, 1L);
    transfer->requestHeaders = curl_slist_append(nullptr, "Content-Type: application/x-www-form-urlencoded");
    transfer->requestHeaders =
        curl_slist_append(transfer->requestHeaders, "Expect:");  // disables "Expect: 100-continue" for long forms
    curl_easy_setopt(transfer->handle, CURLOPT_HTTPHEADER, transfer->requestHeaders);
    curl_easy_setopt(transfer->handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer->form.size()));
    curl_easy_setopt(transfer->handle, CURLOPT_POSTFIELDS, transfer->form.c_str());
    return StartTransfer(std::move(transfer));
}

DataRequest Http::GetBlocking(const std::string& address, double maxSeconds) {
    const auto transfer = CreateTransfer(address);
    FollowRedirects(transfer->handle);
    // curl takes whole milliseconds: 2.5 seconds become 2500.
    curl_easy_setopt(transfer->handle, CURLOPT_TIMEOUT_MS, static_cast<long>(maxSeconds * 1000));
    CompleteRequest(*transfer, transfer->handle ? curl_easy_perform(transfer->handle) : CURLE_FAILED_INIT);
    return *transfer->request;
}

bool Http::IsLoopback(const std::string& address) {
    return address.find("://127.0.0.1") != std::string::npos || address.find("://localhost") != std::string::npos;
}

void Http::Poll() {
    if (transfers.empty()) return;
    int running = 0;
    curl_multi_perform(CurlMultiHandle(), &running);
    int remainingMessages = 0;
    while (const CURLMsg* message = curl_multi_info_read(CurlMultiHandle(), &remainingMessages)) {
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        // The result is passed by value, as removing the handle invalidates the message.
        EndTransfer(*transfer, message->data.result);
    }
    const auto now = SteadyClock::now();
    // Collected first, because EndTransfer removes entries from the list that this loop walks
    // through.
    std::vector<Transfer*> timedOut;
    for (const auto& transfer : transfers)
        if (now - transfer->lastActivity > idleTimeout || now - transfer->start > totalTimeout)
            timedOut.push_back(transfer.get());
    for (Transfer* transfer : timedOut) EndTransfer(*transfer, CURLE_OPERATION_TIMEDOUT);
}

int Http::PendingRequestCount() {
    return static_cast<int>(transfers.size());
}

void Http::AbortAllRequests() {
    // The handles must be removed before clear destroys them. CompleteRequest isn't called, so no
    // error is set either, and callers that still hold a request must stop waiting for it.
    for (const auto& transfer : transfers) curl_multi_remove_handle(CurlMultiHandle(), transfer->handle);
    transfers.clear();
}

void Http::SetTotalTimeout(double seconds) {
    totalTimeout = std::chrono::duration<double>(seconds);
}

void Http::SetIdleTimeout(double seconds) {
    idleTimeout = std::chrono::duration<double>(seconds);
}
