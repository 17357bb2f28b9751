#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "instruct_net/BasePacket.h"
#include "instruct_net/Instructions.h"
#include "instruct_net/JsonBody.h"
#include "instruct_net/PacketBody.h"

// What is sent: an instruct and a finished body.
struct BaseRequest {
    RequestInstruction inst{};
    std::string data;
    int subject = 0;  // what it is about, where its reply doesn't repeat that

    BasePacket Make() const {
        BasePacket packet;
        packet.instruct = static_cast<uint16_t>(inst);
        packet.data = data;
        return packet;
    }
};

// A request with these fields, in this order; without any it carries a single 1.
//
//     using ChatLoginRequest = Request<RequestInstruction::ChatLogin, std::string, std::string>;  // name, password
template <RequestInstruction Instruction, class... Types>
struct Request : BaseRequest {
    explicit Request(Types... fields) : BaseRequest{Instruction, "\x01"} {
        if constexpr (sizeof...(Types) > 0) {
            PacketBody body;
            body(fields...);
            data = body.Take();
        }
    }
};

// A request whose reply doesn't repeat what it is about: the first field is kept, and handed to the reply.
template <class Base, class Subject>
struct RequestAbout : Base {
    template <class... Rest>
    explicit RequestAbout(Subject about, const Rest&... rest) : Base(about, rest...) {
        this->subject = static_cast<int>(about);
    }
};

// One without any body.
template <RequestInstruction Instruction>
struct EmptyRequest : BaseRequest {
    EmptyRequest() : BaseRequest{Instruction, {}} {}
};

// The name of a member, to be given to a template.
template <size_t Size>
struct MemberName {
    char text[Size];
    consteval MemberName(const char (&name)[Size]) { std::copy_n(name, Size, text); }
    std::string_view View() const { return {text, Size - 1}; }
};

// A request whose body is a JSON object with these members. Every value travels as a text, numbers too.
//
//     using GivePowerRequest = JsonRequest<RequestInstruction::GivePower, "lordId", "power">;
template <RequestInstruction Instruction, MemberName... Names>
struct JsonRequest : BaseRequest {
    template <class... Values>
    requires(sizeof...(Values) == sizeof...(Names)) explicit JsonRequest(const Values&... values)
        : BaseRequest{Instruction, {}} {
        JsonBody body;
        (Put(body, Names.View(), values), ...);
        data = PacketBody::Fitting(body.Take());
    }

private:
    template <class T>
    static void Put(JsonBody& body, std::string_view name, const T& value) {
        std::string text;
        if constexpr (std::is_enum_v<T>) {
            text = std::to_string(static_cast<int>(value));
        } else if constexpr (std::is_arithmetic_v<T>) {
            text = std::to_string(value);
        } else {
            text = value;
        }
        body(name, text);
    }
};
