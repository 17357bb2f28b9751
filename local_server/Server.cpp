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
#include "replies/Roles.h"

namespace local_server {

namespace {

const char* const Host = "127.0.0.1";
const char* const ActionPath = "/Service.aspx";

struct InjectedFault {
    std::optional<Refusal> refusal;
    bool breaksOff = false;
    double delay = 0;
};

void Send(httplib::Response& response, const std::string& bytes, const InjectedFault& trouble) {
    if (trouble.breaksOff) {
        response.set_content_provider(bytes.size() + 1, "application/octet-stream",
                                      [](size_t, size_t, httplib::DataSink&) { return false; });
    } else {
        response.set_content(bytes, "application/octet-stream");
    }
}

std::string TimeText(int64_t time) {
    time_t seconds = time;
    tm local{};
    localtime_r(&seconds, &local);
    char text[32];
    return std::string(text, std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", &local));
}

}  // namespace

struct Server::Implementation {
    Implementation(const std::string& assetsFolder, int wantedPort);
    ~Implementation();

    std::string Address(const char* path) const {
        return "http://" + std::string(Host) + ":" + std::to_string(port) + path;
    }
    void OnAction(const httplib::Request& request, httplib::Response& response);
    void OnLoginCheck(const httplib::Request& request, httplib::Response& response);
    void OnResource(const httplib::Request& request, httplib::Response& response);
    void Answer(const Message& message, Body& body);
    InjectedFault Meet(std::unique_lock<std::mutex>& lock, const Target& target);

    // The default backlog of httplib is five connections. The client opens more at once when it enters the city, and a
    // refused connection is only tried again a second later.
    struct Listener : httplib::Server {
        void LetWait(int connections) { ::listen(svr_sock_, connections); }
    };
    Listener http;
    int port;
    std::string actionAddress;
    std::thread listener;

    mutable std::mutex mutex;  // guards all members below
    std::condition_variable passing;
    bool stopped = false;
    World world;
    Resources resources;
    std::map<Target, std::deque<InjectedFault>> troubles;
    double passed = 0;
    std::multiset<double> stalled;  // times at which delayed replies are sent
    std::vector<Received> requests;
    std::vector<std::string> downloads;
};

Server::Implementation::Implementation(const std::string& assetsFolder, int wantedPort)
    : port(wantedPort == 0                       ? http.bind_to_any_port(Host)
           : http.bind_to_port(Host, wantedPort) ? wantedPort
                                                 : -1),
      actionAddress(Address(ActionPath)),
      world(assetsFolder),
      resources(assetsFolder, Host, port) {
    if (port <= 0) throw std::runtime_error("cannot listen on port " + std::to_string(wantedPort));

    http.LetWait(64);
    // Many threads, since a silent connection occupies one for seconds.
    http.new_task_queue = [] { return new httplib::ThreadPool(32); };
    // No keep-alive: an idle connection would delay the end of the server.
    http.set_keep_alive_max_count(1);
    // On a busy machine, a client can stand still for seconds between connecting and sending its request.
    constexpr int Patience = 60;
    http.set_keep_alive_timeout(Patience);
    http.set_read_timeout(Patience);
    http.set_tcp_nodelay(true);
    using Handler = void (Implementation::*)(const httplib::Request&, httplib::Response&);
    auto to = [this](Handler handler) {
        return httplib::Server::Handler([this, handler](const httplib::Request& request, httplib::Response& response) {
            (this->*handler)(request, response);
        });
    };
    http.Post(ActionPath, to(&Implementation::OnAction));
    http.Get(ActionPath, to(&Implementation::OnLoginCheck));
    http.Get("/resources/+(.+)", to(&Implementation::OnResource));

    listener = std::thread([this] { http.listen_after_bind(); });
    while (!http.is_running()) std::this_thread::yield();
}

Server::Implementation::~Implementation() {
    {
        std::lock_guard lock(mutex);
        stopped = true;
    }
    passing.notify_all();
    http.stop();
    listener.join();
}

// Returns the fault that a test has injected for this request, after waiting for its delay.
InjectedFault Server::Implementation::Meet(std::unique_lock<std::mutex>& lock, const Target& target) {
    auto waiting = troubles.find(target);
    if (waiting == troubles.end() || waiting->second.empty()) return {};
    InjectedFault trouble = waiting->second.front();
    waiting->second.pop_front();
    if (trouble.delay == 0) return trouble;
    const auto due = stalled.insert(passed + trouble.delay);
    passing.wait(lock, [&] { return stopped || passed >= *due; });
    stalled.erase(due);
    return trouble;
}

void Server::Implementation::OnAction(const httplib::Request& request, httplib::Response& response) {
    std::unique_lock lock(mutex);
    Message message;
    InjectedFault trouble;
    Refusal result{Success, ""};
    Body body;
    try {
        message = ReadMessage(request.body);
        requests.push_back({message.actionId, message.parameters});
        trouble = Meet(lock, message.actionId);
        if (trouble.refusal) throw *trouble.refusal;
        Answer(message, body);
    } catch (const Refusal& refusal) {
        result = refusal;
        body = {};
    }
    Send(response, WriteReply(message, result.status, result.text, TimeText(world.Now()), body), trouble);
}

void Server::Implementation::Answer(const Message& message, Body& body) {
    const Reply* reply = Reply::Find(message.actionId);
    if (!reply) Refuse("暂未开放", BadRequest);

    Request request{world, message.parameters, actionAddress};
    if (reply->needs != Reply::NoLogin) {
        // `message.userId` is the account's id until the player has chosen a role, then the role's id.
        request.account = world.FindSession(message.sessionId);
        if (!request.account) Refuse("登录已失效，请重新登录", LoggedOut);
        for (Role& role : request.account->roles) {
            if (role.id == message.userId) request.role = &role;
        }
        bool known = request.role || (reply->needs == Reply::Login && request.account->userId == message.userId);
        if (!known) Refuse("请先选择角色", LoggedOut);
    }
    if (!request.role) return reply->handler(request, body);
    request.role->Of<Presence>().hasEntered = true;

    // Restores the role if the request is refused half-way.
    Role before = *request.role;
    try {
        reply->handler(request, body);
    } catch (const Refusal&) {
        *request.role = std::move(before);
        throw;
    }
}

void Server::Implementation::OnLoginCheck(const httplib::Request& request, httplib::Response& response) {
    std::unique_lock lock(mutex);
    InjectedFault trouble = Meet(lock, LoginCheck);
    try {
        if (trouble.refusal) throw *trouble.refusal;
        Send(response, CheckChannelLogin(world, request.target), trouble);
    } catch (const Refusal& refusal) {
        response.status = trouble.refusal ? refusal.status : 403;
        response.set_content(refusal.text, "text/plain");
    }
}

void Server::Implementation::OnResource(const httplib::Request& request, httplib::Response& response) {
    std::unique_lock lock(mutex);
    std::string path = request.matches[1];
    downloads.push_back(path);
    InjectedFault trouble = Meet(lock, path);
    const std::string* file = resources.Find(path);
    if (file && !trouble.refusal) return Send(response, *file, trouble);
    response.status = trouble.refusal ? trouble.refusal->status : 404;
}

Server::Server(const std::string& assetsFolder, int port)
    : implementation(std::make_unique<Implementation>(assetsFolder, port)) {}

Server::~Server() = default;

int Server::Port() const {
    return implementation->port;
}

std::string Server::ActionAddress() const {
    return implementation->actionAddress;
}

std::string Server::ResourceAddress() const {
    return implementation->Address("/resources/");
}

void Server::Fail(const Target& target, int status, const std::string& text) {
    std::lock_guard lock(implementation->mutex);
    implementation->troubles[target].push_back({.refusal = Refusal{status, text}});
}

void Server::Break(const Target& target) {
    std::lock_guard lock(implementation->mutex);
    implementation->troubles[target].push_back({.breaksOff = true});
}

void Server::Pass(double seconds) {
    std::lock_guard lock(implementation->mutex);
    implementation->passed += seconds;
    implementation->passing.notify_all();
}

int Server::Stalled() const {
    std::lock_guard lock(implementation->mutex);
    const auto& stalled = implementation->stalled;
    return static_cast<int>(std::distance(stalled.upper_bound(implementation->passed), stalled.end()));
}

void Server::Stall(const Target& target, double seconds) {
    std::lock_guard lock(implementation->mutex);
    implementation->troubles[target].push_back({.delay = seconds});
}

std::vector<Server::Received> Server::Requests() const {
    std::lock_guard lock(implementation->mutex);
    return implementation->requests;
}

std::vector<std::string> Server::Downloads() const {
    std::lock_guard lock(implementation->mutex);
    return implementation->downloads;
}

void Server::Serve(const std::string& name, const std::string& text) {
    std::lock_guard lock(implementation->mutex);
    implementation->resources.Set(name, text);
}

void Server::Edit(const std::function<void(World&)>& change) {
    std::lock_guard lock(implementation->mutex);
    change(implementation->world);
}

void Server::Edit(const std::string& nickname, const std::function<void(Role&)>& change) {
    Edit([&](World& world) {
        Role* role = world.FindRole(nickname);
        if (!role) throw std::invalid_argument("no role is called " + nickname);
        change(*role);
    });
}

}  // namespace local_server
