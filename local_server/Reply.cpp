/*
 * Keeps a registry from action id to Reply, filled by the constructor and queried by Find, which
 * returns null for an unknown id.
 */
#include "Reply.h"

#include <map>
#include <stdexcept>
#include <string>

namespace local_server {

static std::map<int, const Reply*>& RepliesByActionId() {
    // A local static is created on first use, so replies can register from any file during static
    // initialization.
    static std::map<int, const Reply*> replies;
    return replies;
}

Reply::Reply(int actionId, Handler handler, Needs needs) : handler(handler), needs(needs) {
    if (!RepliesByActionId().emplace(actionId, this).second)
        throw std::logic_error("two replies are registered for action " + std::to_string(actionId));
}

const Reply* Reply::Find(int actionId) {
    auto found = RepliesByActionId().find(actionId);
    return found == RepliesByActionId().end() ? nullptr : found->second;
}

}  // namespace local_server
