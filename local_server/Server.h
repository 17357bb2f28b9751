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

// A small game server for this machine. It answers from the moment it is made until it is destroyed, in threads of its
// own; every server has its own port and its own players.
class Server {
public:
    explicit Server(const std::string& assetsFolder, int port = 0);  // 0 takes a free port
    ~Server();

    int Port() const;
    std::string ActionAddress() const;    // "http://127.0.0.1:<port>/Service.aspx"
    std::string ResourceAddress() const;  // where the client finds its resource groups

    // What can be asked: an action by its id, a file by its path below the resource address, the channel's login check.
    struct Target : std::variant<int, std::string> {
        using variant::variant;
        template <class Action>
        requires std::is_enum_v<Action> Target(Action action) : variant(static_cast<int>(action)) {}
    };
    static constexpr const char* LoginCheck = "login check";

    // What happens the next time that this is asked, once.
    void Fail(const Target& target, int status, const std::string& text);  // for a file or the check an HTTP status
    void Break(const Target& target);                                      // the connection ends within the reply
    void Stall(const Target& target, double seconds);                      // the reply comes that much later
    // Stalled replies wait for this time, not for that of the machine.
    void Pass(double seconds);
    int Stalled() const;

    // The action requests and the files asked for so far, in the order of their arrival.
    struct Received {
        int actionId;
        Parameters parameters;
    };
    std::vector<Received> Requests() const;
    std::vector<std::string> Downloads() const;

    // Replaces or adds a file of the resource group: Serve("Configs/textConfig.json", "{}").
    void Serve(const std::string& name, const std::string& text);

    // Sets up a scene, or looks at what became of it, under the server's mutex: no request is answered meanwhile.
    void Edit(const std::function<void(World&)>& change);
    void Edit(const std::string& nickname, const std::function<void(Role&)>& change);

private:
    struct Implementation;
    std::unique_ptr<Implementation> implementation;
};

}  // namespace local_server
