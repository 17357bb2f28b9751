#pragma once

#include <map>
#include <memory>
#include <optional>

#include "instruct_net/BaseResponse.h"

struct BasePacket;

// All reply objects, by their own instruct and by that of their request. Immutable after construction.
class ResponseMap {
public:
    static ResponseMap& instance();

    // Decodes a packet into its reply object, which then updates the player's state and calls its listeners. Returns
    // null if the packet is of an unknown type or can't be decoded. `subject` comes from the request that the packet
    // answers.
    BaseResponse* Action(const BasePacket& packet, int subject = 0);
    BaseResponse* GetResponse(ResponseInstruction inst) const;
    BaseResponse* GetResponseByRequest(RequestInstruction inst) const;
    template <class Response>
    Response* Get(ResponseInstruction inst) const {
        return dynamic_cast<Response*>(GetResponse(inst));
    }
    void OnLogOut();  // clears the player's data in all replies

private:
    friend class BaseResponse;
    struct Entry {
        std::unique_ptr<BaseResponse> response;
        BaseResponse::DecodeFunction decode;
        BaseResponse::ResetFunction reset;
    };
    BaseResponse* Find(ResponseInstruction inst) const;

    std::map<ResponseInstruction, Entry> map;
};
