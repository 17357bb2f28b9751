#pragma once

#include "Protocol.h"
#include "World.h"

namespace local_server {

// What a reply has at hand. Who asks has been checked already: see `Reply::Needs`.
struct Request {
    World& world;
    const Parameters& parameters;
    const std::string& address;  // of the server's actions
    Account* account = nullptr;
    Role* role = nullptr;

    int Int(std::string_view key) const { return parameters.Int(key); }
    std::string Text(std::string_view key) const { return parameters.Text(key); }
    Request As(Role& lord) const { return {world, parameters, address, account, &lord}; }  // the same of another lord

    template <class T>
    T& Daily() const {
        return role->Daily<T>(world.Today());
    }
};

// The answer to one action, registered by a static of the feature's own file:
//     static const Reply heartBeat(999, [](Request&, Body&) {});
class Reply {
public:
    enum Needs { NoLogin, Login, ChosenRole };
    using Handler = void (*)(Request& request, Body& body);

    Reply(int actionId, Handler handler, Needs needs = ChosenRole);

    static const Reply* Find(int actionId);

    const Handler handler;
    const Needs needs;
};

}  // namespace local_server
