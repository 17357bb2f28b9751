#include "Reply.h"

#include <map>

namespace local_server {

static std::map<int, const Reply*>& Registry() {
    static std::map<int, const Reply*> replies;
    return replies;
}

Reply::Reply(int actionId, Handler handler, Needs needs) : handler(handler), needs(needs) {
    Registry()[actionId] = this;
}

const Reply* Reply::Find(int actionId) {
    auto found = Registry().find(actionId);
    return found == Registry().end() ? nullptr : found->second;
}

}  // namespace local_server
