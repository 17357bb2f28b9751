#pragma once

#include <functional>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "Protocol.h"
#include "Role.h"
#include "World.h"

namespace local_server {

// A small game server for local tests and for playing on one machine. It runs on its own threads from construction to
// destruction; each instance has its own port and its own players.
class Server {
public:
    explicit Server(const std::string& assetsFolder, int port = 0);  // port 0: any free port
    ~Server();

    int Port() const;
    std::string ActionAddress() const;    // "http://127.0.0.1:<port>/Service.aspx"
    std::string ResourceAddress() const;  // base address of the resource groups

    // A request: an action by its id, a file by its path relative to the resource address, or the check of a login
    // through an app store.
    struct Target : std::variant<int, std::string> {
        using variant::variant;
        template <class Action>
        requires std::is_enum_v<Action> Target(Action action) : variant(static_cast<int>(action)) {}
    };
    static constexpr const char* LoginCheck = "login check";

    // Inject a fault into the next request for the target. The status is an HTTP status for files and for the login
    // check, else one of the protocol.
    void FailNextRequest(const Target& target, int status, const std::string& text);
    void BreakNextReply(const Target& target);  // the connection is closed in the middle of the reply
    void DelayNextReply(const Target& target, double seconds);
    // Advances the clock for delayed replies, which don't use real time.
    void AdvanceClock(double seconds);
    int DelayedReplyCount() const;

    // All action requests and requested files so far, in order.
    struct ReceivedRequest {
        int actionId;
        Parameters parameters;
    };
    std::vector<ReceivedRequest> ReceivedRequests() const;
    std::vector<std::string> RequestedFiles() const;

    // Replaces or adds a file of the resource group: SetResource("Configs/textConfig.json", "{}").
    void SetResource(const std::string& name, const std::string& text);

    // Changes or reads the server's state under its mutex, so that no request is handled at the same time.
    void EditWorld(const std::function<void(World&)>& change);
    void EditWorld(const std::string& nickname, const std::function<void(Role&)>& change);

private:
    struct Implementation;
    std::unique_ptr<Implementation> implementation;
};

}  // namespace local_server
