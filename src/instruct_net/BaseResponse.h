#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "instruct_net/Instructions.h"
#include "instruct_net/JsonBody.h"
#include "instruct_net/PacketBody.h"
#include "net/records/StandardStatus.h"
#include "platform/base/Registered.h"
#include "platform/base/Tracked.h"

// A reply of the server. There is one object per instruct (message type), which lives for the whole run: a field that
// is missing in a reply keeps the value of an earlier one. A subclass lists its fields in order:
//
//     struct Rp_SighInToday : StatusResponse<> {  // the fields are only sent after a success
//         int16_t monthSighTotal = 0;
//         std::vector<NetChangeItemInfo> awardList;
//         void Fields(PacketBody& body) override { body(monthSighTotal, awardList); }
//     };
//     static const Registered<Rp_SighInToday> sighInToday(ResponseInstruction::SighInToday_rp);  // in the .cpp file
class BaseResponse {
public:
    virtual ~BaseResponse() = default;

    template <class Response>
    static void Register(ResponseInstruction inst) {
        Register(inst, std::make_unique<Response>(), DecodeInto<Response>, Reset<Response>);
    }

    ResponseInstruction inst{};
    int subject = 0;             // `BaseRequest::subject` of the request that caused this reply, else 0
    HandlerList<> OnDataUpdate;  // called for every reply, also for one that the server pushes

    bool AnyNewData() const { return isReady; }  // true while a decoded reply hasn't been handled yet
    void Processed();
    std::string ToString() const { return std::string(InstructionName(inst)); }

    virtual void Read(std::string_view bytes) = 0;  // changes this object only; throws if the body doesn't match
    virtual std::string Write() = 0;                // serializes the current fields
    virtual void Apply() {}                         // updates the player's state
    virtual void Clear() {}  // called after the reply was handled: resets fields that are only valid until then

private:
    friend class ResponseMap;
    using DecodeFunction = void (*)(BaseResponse& response, std::string_view bytes);
    using ResetFunction = void (*)(BaseResponse& response);
    static void Register(ResponseInstruction inst, std::unique_ptr<BaseResponse> response, DecodeFunction decode,
                         ResetFunction reset);

    // Decodes a reply into a copy first, so that the object is unchanged after an exception.
    template <class Response>
    static void DecodeInto(BaseResponse& response, std::string_view bytes) {
        Response decoded = static_cast<Response&>(response);
        decoded.Read(bytes);
        static_cast<Response&>(response) = std::move(decoded);
    }
    template <class Response>
    static void Reset(BaseResponse& response) {
        Response newResponse;
        newResponse.inst = response.inst;
        newResponse.OnDataUpdate = response.OnDataUpdate;
        static_cast<Response&>(response) = std::move(newResponse);
    }

    bool isReady = false;
};

// A reply whose body has binary fields of fixed size.
class PacketResponse : public BaseResponse {
public:
    void Read(std::string_view bytes) override {
        ResetOptionalFields();
        PacketBody body(bytes);
        ReadOrWriteAllFields(body);
    }
    std::string Write() override {
        PacketBody body;
        ReadOrWriteAllFields(body);
        return body.Take();
    }

protected:
    virtual void ResetOptionalFields() {}  // resets fields that may be missing in the next reply
    virtual void ReadOrWriteAllFields(PacketBody& body) { Fields(body); }
    virtual void Fields(PacketBody&) {}
};

// A binary reply that begins with a status; the other fields are only sent if the status is 0 (success).
template <class Status = StandardStatus>
class StatusResponse : public PacketResponse {
public:
    Status status{};

protected:
    void ReadOrWriteAllFields(PacketBody& body) override {
        body(status);
        if (status == Status{}) Fields(body);
    }
};

// A reply whose body is JSON.
class JsonResponse : public BaseResponse {
public:
    void Read(std::string_view bytes) override {
        JsonBody body(bytes);
        Fields(body);
    }
    std::string Write() override {
        JsonBody body;
        Fields(body);
        return body.Take();
    }

protected:
    virtual void Fields(JsonBody& body) = 0;
};

// A JSON reply that has only a result.
template <class Result = StandardStatus>
struct ResultResponse : JsonResponse {
    Result result{};
    void Fields(JsonBody& body) override { body("result", result); }
};
