#pragma once

#include "Protocol.h"
#include "World.h"

namespace local_server {

// The context of a request. Account and role have been checked already: see `Reply::Needs`.
struct Request {
    World& world;
    const Parameters& parameters;
    const std::string& address;  // the server's own address for action requests
    Account* account = nullptr;
    Role* role = nullptr;

    int Int(std::string_view key) const { return parameters.Int(key); }
    std::string Text(std::string_view key) const { return parameters.Text(key); }
    // Returns the same request on behalf of another lord.
    Request OnBehalfOf(Role& lord) const { return {world, parameters, address, account, &lord}; }

    template <class T>
    T& Daily() const {
        return role->Daily<T>(world.Today());
    }
};

// The handler of one action, registered by a static object in the file of its feature:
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
