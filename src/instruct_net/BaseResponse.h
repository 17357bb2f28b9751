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

// What the server answers. There is one object for each instruct, and it lives for the whole run: a field that a reply
// doesn't carry keeps what an earlier one said. A subclass says which fields it has, in their order:
//
//     struct Rp_SighInToday : StatusResponse<> {  // the fields follow a success alone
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
        Register(inst, std::make_unique<Response>(), Take<Response>, Reset<Response>);
    }

    ResponseInstruction inst{};
    int subject = 0;             // of the request that this reply answers
    HandlerList<> OnDataUpdate;  // hears every reply, also those that nobody asked for

    bool AnyNewData() const { return isReady; }  // decoded, and not handled yet
    void Processed();
    std::string ToString() const { return std::string(NameOf(inst)); }

    virtual void Read(std::string_view bytes) = 0;  // changes this object alone; throws what doesn't fit
    virtual std::string Write() = 0;                // the body that says what the fields hold
    virtual void Apply() {}                         // what the reply changes in the player's state
    virtual void Clear() {}                         // what shouldn't outlast the handling

private:
    friend class ResponseMap;
    using TakeBody = void (*)(BaseResponse& response, std::string_view bytes);
    using ForgetAll = void (*)(BaseResponse& response);
    static void Register(ResponseInstruction inst, std::unique_ptr<BaseResponse> response, TakeBody take,
                         ForgetAll reset);

    // All or nothing: a reply that breaks off half-way leaves the object as it was.
    template <class Response>
    static void Take(BaseResponse& response, std::string_view bytes) {
        Response read = static_cast<Response&>(response);
        read.Read(bytes);
        static_cast<Response&>(response) = std::move(read);
    }
    template <class Response>
    static void Reset(BaseResponse& response) {
        Response fresh;
        fresh.inst = response.inst;
        fresh.OnDataUpdate = response.OnDataUpdate;
        static_cast<Response&>(response) = std::move(fresh);
    }

    bool isReady = false;
};

// One whose body has fields of fixed widths.
class PacketResponse : public BaseResponse {
public:
    void Read(std::string_view bytes) override {
        Begin();
        PacketBody body(bytes);
        All(body);
    }
    std::string Write() override {
        PacketBody body;
        All(body);
        return body.Take();
    }

protected:
    virtual void Begin() {}  // what no earlier reply may show through
    virtual void All(PacketBody& body) { Fields(body); }
    virtual void Fields(PacketBody&) {}
};

// The same behind a status: only 0, a success, has more to say.
template <class Status = StandardStatus>
class StatusResponse : public PacketResponse {
public:
    Status status{};

protected:
    void All(PacketBody& body) override {
        body(status);
        if (status == Status{}) Fields(body);
    }
};

// One whose body is JSON.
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

// One that says no more than how it went.
template <class Result = StandardStatus>
struct ResultResponse : JsonResponse {
    Result result{};
    void Fields(JsonBody& body) override { body("result", result); }
};
