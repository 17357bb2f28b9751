#pragma once

#include <map>
#include <memory>
#include <optional>

#include "instruct_net/BaseResponse.h"

struct BasePacket;

// All replies that there are, by their own instruct and by that of the request which they answer. Once built it isn't
// changed any more.
class ResponseMap {
public:
    static ResponseMap& instance();

    // Reads a packet into its reply, which then changes the player's state and tells its listeners. Null for a packet
    // that no reply is for and for one that doesn't fit. The subject is that of the request which it answers, if any.
    BaseResponse* Action(const BasePacket& packet, int subject = 0);
    BaseResponse* GetResponse(ResponseInstruction inst) const;
    BaseResponse* GetResponseByRequest(RequestInstruction inst) const;
    template <class Response>
    Response* Get(ResponseInstruction inst) const {
        return dynamic_cast<Response*>(GetResponse(inst));
    }
    void OnLogOut();  // forgets what the replies told of the player

private:
    friend class BaseResponse;
    struct Entry {
        std::unique_ptr<BaseResponse> response;
        BaseResponse::TakeBody take;
        BaseResponse::ForgetAll reset;
    };
    BaseResponse* Find(ResponseInstruction inst) const;

    std::map<ResponseInstruction, Entry> map;
};
