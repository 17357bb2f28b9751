#include "instruct_net/ResponseMap.h"

#include "instruct_net/BasePacket.h"
#include "platform/base/Log.h"

void BaseResponse::Register(ResponseInstruction inst, std::unique_ptr<BaseResponse> response, TakeBody take,
                            ForgetAll reset) {
    response->inst = inst;
    AddOnce(ResponseMap::instance().map, inst, {std::move(response), take, reset}, std::string(NameOf(inst)));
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
    bool fits = false;
    Guarded("instruct reply", [&] {
        found->second.take(*response, packet.data);
        fits = true;
        response->subject = subject;
        response->Apply();
    });
    if (!fits) return nullptr;
    response->OnDataUpdate.Call();
    response->isReady = true;
    return response;
}

BaseResponse* ResponseMap::GetResponse(ResponseInstruction inst) const {
    BaseResponse* response = Find(inst);
    if (!response) Log::Error("response instruct:" + std::string(NameOf(inst)) + "is not in the ResponseMap");
    return response;
}

BaseResponse* ResponseMap::GetResponseByRequest(RequestInstruction inst) const {
    constexpr int ToResponse = 1000;
    const bool isLogin = inst == RequestInstruction::SdkLogin;
    BaseResponse* response = Find(isLogin ? ResponseInstruction::Login_rp
                                          : static_cast<ResponseInstruction>(static_cast<int>(inst) + ToResponse));
    // The request list has a ChatReceived as well, but the server only pushes this message and never answers a request
    // with it.
    const bool isAnswer = response && inst != RequestInstruction::ChatReceived;
    if (!isAnswer) Log::Error("request instruct:" + std::string(NameOf(inst)) + "no relative response!");
    return isAnswer ? response : nullptr;
}

void ResponseMap::OnLogOut() {
    for (auto& [inst, entry] : map) entry.reset(*entry.response);
}
