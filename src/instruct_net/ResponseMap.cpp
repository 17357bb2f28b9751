/*
 * Keeps one long-lived reply object per response instruct and runs incoming packets through it.
 * Register fills the map; Action then looks up the object, decodes into it, sets its subject,
 * applies it and calls its listeners. A later packet of the same type reuses the object, so
 * callers get pointers that the map owns and whose contents change.
 */
#include "instruct_net/ResponseMap.h"

#include "instruct_net/BasePacket.h"
#include "platform/base/Log.h"

void BaseResponse::Register(ResponseInstruction inst, std::unique_ptr<BaseResponse> response, DecodeFunction decode,
                            ResetFunction reset) {
    // Has to come before the move below, which leaves response empty.
    response->inst = inst;
    RegisterOnce(ResponseMap::instance().map, inst, {std::move(response), decode, reset},
                 std::string(InstructionName(inst)));
}

void BaseResponse::Processed() {
    isReady = false;
    Clear();
}

ResponseMap& ResponseMap::instance() {
    static ResponseMap map;
    return map;
}

BaseResponse* ResponseMap::Find(ResponseInstruction inst) const {
    const auto found = map.find(inst);
    return found == map.end() ? nullptr : found->second.response.get();
}

BaseResponse* ResponseMap::Action(const BasePacket& packet, int subject) {
    const auto found = map.find(static_cast<ResponseInstruction>(packet.instruct));
    if (found == map.end()) return nullptr;
    BaseResponse* response = found->second.response.get();
    bool isDecoded = false;
    // isDecoded is set between decoding and Apply: a failed decode returns null, while a failure
    // in Apply still lets the listeners run.
    CallSafely("instruct reply", [&] {
        found->second.decode(*response, packet.data);
        isDecoded = true;
        response->subject = subject;
        response->Apply();
    });
    if (!isDecoded) return nullptr;
    response->OnDataUpdate.Call();
    response->isReady = true;
    return response;
}

BaseResponse* ResponseMap::GetResponse(ResponseInstruction inst) const {
    BaseResponse* response = Find(inst);
    if (!response) Log::Error("response instruct:" + std::string(InstructionName(inst)) + "is not in the ResponseMap");
    return response;
}

BaseResponse* ResponseMap::GetResponseByRequest(RequestInstruction inst) const {
    // A reply's number is its request's plus 1000, so request 1127 leads to reply 2127. SdkLogin
    // doesn't follow this and shares Login_rp.
    constexpr int ResponseOffset = 1000;
    const bool isLogin = inst == RequestInstruction::SdkLogin;
    BaseResponse* response = Find(isLogin ? ResponseInstruction::Login_rp
                                          : static_cast<ResponseInstruction>(static_cast<int>(inst) + ResponseOffset));
    // The request list has a ChatReceived as well, but the server only pushes this message and never answers a request
    // with it.
    const bool hasResponse = response && inst != RequestInstruction::ChatReceived;
    if (!hasResponse) Log::Error("request instruct:" + std::string(InstructionName(inst)) + "no relative response!");
    return hasResponse ? response : nullptr;
}

void ResponseMap::OnLogOut() {
    // Resets the objects in place, so pointers to them stay valid.
    for (auto& [inst, entry] : map) entry.reset(*entry.response);
}
