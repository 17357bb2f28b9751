#pragma once
#include <utility>

#include "Protocol.h"
#include "net/Net.h"
#include "net/NetReader.h"

// Replaces the server's next reply to the action, for results that the local server never sends:
//
//     ReplaceNextReply(ActionType::ArenaSaveZhenRong, local_server::Body().Short(1));
inline void ReplaceNextReply(ActionType action, const local_server::Body& body) {
    Net::Instance()->CommonCallback = [action, bytes = body.bytes, isReplaced = false](NetReader& reader) mutable {
        if (reader.ActionId() == static_cast<int>(action) && !std::exchange(isReplaced, true)) reader.SetBuffer(bytes);
        return true;
    };
}
