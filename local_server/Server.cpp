/*
 * Runs an HTTP server on a local port that answers game actions, login checks and resource
 * downloads, and lets tests inject faults into them. Each request handler takes the one mutex,
 * consumes a fault queued for its target, does its work and sends the answer; only Delay gives the
 * mutex up in between. OnAction decodes the message, HandleMessage finds the reply and checks
 * session and role, and a refusal is encoded as a reply too. The public Server methods forward to
 * Implementation and take the same mutex where they touch state that requests change.
 */
#include "Server.h"

#include <httplib.h>

#include <condition_variable>
#include <ctime>
#include <deque>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <stdexcept>
#include <thread>

#include "Reply.h"
#include "Resources.h"
#include "replies/Login.h"
#include "replies/Mails.h"
#include "replies/Roles.h"

namespace local_server {

namespace {

const char* const Host = "127.0.0.1";
const char* const ActionPath = "/Service.aspx";

// Each injecting method of Server sets one of these fields. The defaults mean that nothing is
// injected.
struct InjectedFault {
    std::optional<Refusal> refusal;
    bool breaksConnection = false;
    double delaySeconds = 0;
};

void SendResponse(httplib::Response& response, const std::string& bytes, const InjectedFault& fault) {
    if (fault.breaksConnection) {
        // Announces a length but fails as soon as the content is asked for, so the connection
        // closes before the reply is complete. The extra byte keeps the length above zero even for
        // an empty reply.
        response.set_content_provider(bytes.size() + 1, "application/octet-stream",
                                      [](size_t, size_t, httplib::DataSink&) { return false; });
    } else {
        response.set_content(bytes, "application/octet-stream");
    }
}

std::string FormatTime(int64_t time) {
    time_t seconds = time;
    tm localTime{};
    localtime_r(&seconds, &localTime);
    char text[32];
    // strftime returns the number of characters written, which becomes the length of the string.
    return std::string(text, std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", &localTime));
}

}  // namespace

// Members are initialized in the order of their declaration. httpServer must come before port,
// which results from binding it, and port before actionAddress and resources, which contain it.
struct Server::Implementation {
    Implementation(const std::string& assetsFolder, int requestedPort);
    ~Implementation();

    std::string Address(const char* path) const {
        return "http://" + std::string(Host) + ":" + std::to_string(port) + path;
    }
    void OnAction(const httplib::Request& request, httplib::Response& response);
    void OnLoginCheck(const httplib::Request& request, httplib::Response& response);
    void OnResource(const httplib::Request& request, httplib::Response& response);
    void HandleMessage(const Message& message, Body& body);
    InjectedFault TakeInjectedFault(const Target& target);
    void Delay(std::unique_lock<std::mutex>& lock, double seconds);

    // The default backlog of httplib is five connections. The client opens more at once when it enters the city, and a
    // refused connection is only tried again a second later.
    struct HttpServer : httplib::Server {
        // Calls listen again on the socket that is already bound, which replaces its backlog.
        void SetBacklog(int connections) { ::listen(svr_sock_, connections); }
    };
    HttpServer httpServer;
    int port;
    std::string actionAddress;
    std::thread listenerThread;

    mutable std::mutex mutex;  // guards all members declared after it
    std::condition_variable delayClockAdvanced;
    bool isStopped = false;
    World world;
    Resources resources;
    std::map<Target, std::deque<InjectedFault>> pendingFaults;
    double delayClockSeconds = 0;
    // Due times on the delay clock, one entry for each waiting reply. Several replies can be due
    // at the same time, hence a multiset.
    std::multiset<double> delayedReplyTimes;
    std::vector<ReceivedRequest> receivedRequests;
    std::vector<std::string> requestedFiles;
};

Server::Implementation::Implementation(const std::string& assetsFolder, int requestedPort)
    : port(requestedPort == 0                             ? httpServer.bind_to_any_port(Host)
           : httpServer.bind_to_port(Host, requestedPort) ? requestedPort
                                                          : -1),
      actionAddress(Address(ActionPath)),
      world(assetsFolder),
      resources(assetsFolder, Host, port) {
    // A failed bind leaves -1 here. Throwing before the thread starts means that there is nothing
    // to join.
    if (port <= 0) throw std::runtime_error("cannot listen on port " + std::to_string(requestedPort));

    httpServer.SetBacklog(64);
    // Many threads, since a silent connection occupies one for seconds.
    httpServer.new_task_queue = [] { return new httplib::ThreadPool(32); };
    // No keep-alive: an idle connection would delay the end of the server.
    httpServer.set_keep_alive_max_count(1);
    // On a busy machine, a client can stand still for seconds between connecting and sending its request.
    constexpr int ConnectionTimeoutSeconds = 60;
    httpServer.set_keep_alive_timeout(ConnectionTimeoutSeconds);
    httpServer.set_read_timeout(ConnectionTimeoutSeconds);
    httpServer.set_tcp_nodelay(true);
    using Handler = void (Implementation::*)(const httplib::Request&, httplib::Response&);
    // Wraps a member function so that httplib can call it on this object.
    auto makeHandler = [this](Handler handler) {
        return httplib::Server::Handler([this, handler](const httplib::Request& request, httplib::Response& response) {
            (this->*handler)(request, response);
        });
    };
    // Actions and login checks share one path and differ only in the HTTP method.
    httpServer.Post(ActionPath, makeHandler(&Implementation::OnAction));
    httpServer.Get(ActionPath, makeHandler(&Implementation::OnLoginCheck));
    // OnResource reads the captured part as the path of the file.
    httpServer.Get("/resources/(.+)", makeHandler(&Implementation::OnResource));

    // The socket is bound already, so the thread only has to accept connections. The constructor
    // waits until it runs, so that the server can be used as soon as it is constructed.
    listenerThread = std::thread([this] { httpServer.listen_after_bind(); });
    while (!httpServer.is_running()) std::this_thread::yield();
}

Server::Implementation::~Implementation() {
    {
        // Setting the flag under the mutex keeps a waiting reply from missing it between its check
        // and its sleep. Delayed replies have to wake up before the join below, since their
        // handlers would otherwise block forever.
        std::lock_guard lock(mutex);
        isStopped = true;
    }
    delayClockAdvanced.notify_all();
    httpServer.stop();
    listenerThread.join();
}

// Returns the fault that a test has injected for this request.
InjectedFault Server::Implementation::TakeInjectedFault(const Target& target) {
    // Faults for one target are used up in the order in which they were injected, one per request.
    // Without any, the default fault changes nothing.
    auto targetFaults = pendingFaults.find(target);
    if (targetFaults == pendingFaults.end() || targetFaults->second.empty()) return {};
    InjectedFault fault = targetFaults->second.front();
    targetFaults->second.pop_front();
    return fault;
}

// Delays a reply that has been written already. Other requests are handled meanwhile, so it may be outdated when it
// arrives.
void Server::Implementation::Delay(std::unique_lock<std::mutex>& lock, double seconds) {
    if (seconds == 0) return;
    // The iterator stays valid while other requests insert and erase their own entries. With the
    // clock at 5 and a delay of 2, the entry is 7, and the reply goes out once AdvanceClock has
    // brought the clock to 7 or the server stops.
    const auto replyTimeEntry = delayedReplyTimes.insert(delayClockSeconds + seconds);
    // Waiting releases the mutex and takes it again before returning.
    delayClockAdvanced.wait(lock, [&] { return isStopped || delayClockSeconds >= *replyTimeEntry; });
    delayedReplyTimes.erase(replyTimeEntry);
}

void Server::Implementation::OnAction(const httplib::Request& request, httplib::Response& response) {
    std::unique_lock lock(mutex);
    Message message;
    InjectedFault fault;
    Refusal result{Success, ""};
    Body body;
    try {
        message = ReadMessage(request.body);
        // Recorded before any fault applies, so requests that are made to fail are listed too.
        receivedRequests.push_back({message.actionId, message.parameters});
        fault = TakeInjectedFault(message.actionId);
        // Takes the same way as a real refusal, but the handler doesn't run and the world stays as
        // it is.
        if (fault.refusal) throw *fault.refusal;
        HandleMessage(message, body);
    } catch (const Refusal& refusal) {
        result = refusal;
        // Drops the fields that the handler wrote before it refused.
        body = {};
    }
    // Encoded before the delay, while the mutex is still held, so the time and contents are those
    // of the moment of handling.
    const std::string reply = WriteReply(message, result.status, result.text, FormatTime(world.Now()), body);
    Delay(lock, fault.delaySeconds);
    SendResponse(response, reply, fault);
}

// Runs the handler of an action after checking what it needs. Refusals leave as exceptions, which
// OnAction turns into a status and text.
void Server::Implementation::HandleMessage(const Message& message, Body& body) {
    const Reply* reply = Reply::Find(message.actionId);
    if (!reply) Refuse("暂未开放", BadRequest);

    Request request{world, message.parameters, actionAddress};
    if (reply->needs != Reply::NoLogin) {
        // `message.userId` is the account's id until the player has chosen a role, then the role's id.
        request.account = world.FindSession(message.sessionId);
        if (!request.account) Refuse("登录已失效，请重新登录", LoggedOut);
        // The role must belong to the account of the session, so an id from another account finds
        // nothing here.
        for (Role& role : request.account->roles) {
            if (role.id == message.userId) request.role = &role;
        }
        // An action that needs only a login also accepts the account's own id. One that needs a
        // chosen role doesn't.
        bool hasRequiredRole =
            request.role || (reply->needs == Reply::Login && request.account->userId == message.userId);
        if (!hasRequiredRole) Refuse("请先选择角色", LoggedOut);
    }
    // Without a role there is nothing to restore, so the handler is called directly.
    if (!request.role) return reply->handler(request, body);
    // Set before the role is copied, so it survives a refusal.
    request.role->Of<RolePresence>().hasSentRequest = true;

    // Mails that have become due change the role and the world. Send them before the role is copied: a refusal restores
    // only the role, which would lose them.
    SendDueMails(request);

    // Restores the role if the request is refused half-way.
    Role previousRole = *request.role;
    try {
        reply->handler(request, body);
    } catch (const Refusal&) {
        *request.role = std::move(previousRole);
        // The role is restored by now; OnAction still needs the refusal for its reply.
        throw;
    }
    SendDueMails(request);  // records goals that were just reached: this may be the last request of the day
}

void Server::Implementation::OnLoginCheck(const httplib::Request& request, httplib::Response& response) {
    std::unique_lock lock(mutex);
    const InjectedFault fault = TakeInjectedFault(LoginCheck);
    // Waits before the check, unlike OnAction, so the login is judged by the state after the
    // delay.
    Delay(lock, fault.delaySeconds);
    try {
        if (fault.refusal) throw *fault.refusal;
        SendResponse(response, CheckChannelLogin(world, request.target), fault);
    } catch (const Refusal& refusal) {
        // An injected status is meant as an HTTP status, while a real refusal carries one of the
        // protocol and becomes 403.
        response.status = fault.refusal ? refusal.status : 403;
        response.set_content(refusal.text, "text/plain");
    }
}

void Server::Implementation::OnResource(const httplib::Request& request, httplib::Response& response) {
    std::unique_lock lock(mutex);
    std::string path = request.matches[1];
    requestedFiles.push_back(path);
    const InjectedFault fault = TakeInjectedFault(path);
    Delay(lock, fault.delaySeconds);
    // Looked up after the delay, because SetResource could change the file while the mutex is
    // released. From here on the lock is held until the contents are copied into the response.
    const std::string* file = resources.Find(path);
    if (file && !fault.refusal) return SendResponse(response, *file, fault);
    response.status = fault.refusal ? fault.refusal->status : 404;
}

Server::Server(const std::string& assetsFolder, int port)
    : implementation(std::make_unique<Implementation>(assetsFolder, port)) {}

// Defined here because unique_ptr can only delete Implementation where the type is complete.
Server::~Server() = default;

int Server::Port() const {
    // Needs no lock, since the port is set once during construction.
    return implementation->port;
}

std::string Server::ActionAddress() const {
    return implementation->actionAddress;
}

std::string Server::ResourceAddress() const {
    return implementation->Address("/resources/");
}

void Server::FailNextRequest(const Target& target, int status, const std::string& text) {
    std::lock_guard lock(implementation->mutex);
    implementation->pendingFaults[target].push_back({.refusal = Refusal{status, text}});
}

void Server::BreakNextReply(const Target& target) {
    std::lock_guard lock(implementation->mutex);
    implementation->pendingFaults[target].push_back({.breaksConnection = true});
}

void Server::AdvanceClock(double seconds) {
    std::lock_guard lock(implementation->mutex);
    // Waiting replies compare their due time with the new clock as soon as this method releases
    // the mutex.
    implementation->delayClockSeconds += seconds;
    implementation->delayClockAdvanced.notify_all();
}

int Server::DelayedReplyCount() const {
    std::lock_guard lock(implementation->mutex);
    const auto& delayedReplyTimes = implementation->delayedReplyTimes;
    // Counts only the entries later than the clock. With the clock at 5 and entries 5, 7 and 7 the
    // result is 2: the first is due, even if its thread hasn't woken up yet.
    return static_cast<int>(
        std::distance(delayedReplyTimes.upper_bound(implementation->delayClockSeconds), delayedReplyTimes.end()));
}

void Server::DelayNextReply(const Target& target, double seconds) {
    std::lock_guard lock(implementation->mutex);
    implementation->pendingFaults[target].push_back({.delaySeconds = seconds});
}

std::vector<Server::ReceivedRequest> Server::ReceivedRequests() const {
    std::lock_guard lock(implementation->mutex);
    // Returns a copy, since requests may extend the list once the mutex is released.
    return implementation->receivedRequests;
}

std::vector<std::string> Server::RequestedFiles() const {
    std::lock_guard lock(implementation->mutex);
    return implementation->requestedFiles;
}

void Server::SetResource(const std::string& name, const std::string& text) {
    std::lock_guard lock(implementation->mutex);
    implementation->resources.SetFile(name, text);
}

void Server::EditWorld(const std::function<void(World&)>& change) {
    std::lock_guard lock(implementation->mutex);
    // The change runs with the mutex held, so it must not call a Server method that locks it as
    // well: the mutex isn't recursive and the thread would block itself.
    change(implementation->world);
}

void Server::EditWorld(const std::string& nickname, const std::function<void(Role&)>& change) {
    EditWorld([&](World& world) {
        Role* role = world.FindRole(nickname);
        // The exception passes through the other overload, whose lock guard releases the mutex.
        if (!role) throw std::invalid_argument("no role is called " + nickname);
        change(*role);
    });
}

}  // namespace local_server
