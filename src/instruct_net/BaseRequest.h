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

// A request: its instruct (the number of the message type) and its serialized body.
struct BaseRequest {
    RequestInstruction inst{};
    std::string data;
    int subject = 0;  // id or type that the reply's handler needs but the reply doesn't contain; else 0

    BasePacket MakePacket() const {
        BasePacket packet;
        packet.instruct = static_cast<uint16_t>(inst);
        packet.data = data;
        return packet;
    }
};

// A request whose body consists of these fields, in this order; without fields the body is a single 1.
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

// A request whose first field is missing in the reply. It is kept as the subject, which the reply can read.
template <class Base, class Subject>
struct RequestWithSubject : Base {
    template <class... Rest>
    explicit RequestWithSubject(Subject subject, const Rest&... rest) : Base(subject, rest...) {
        this->subject = static_cast<int>(subject);
    }
};

// A request with an empty body.
template <RequestInstruction Instruction>
struct EmptyRequest : BaseRequest {
    EmptyRequest() : BaseRequest{Instruction, {}} {}
};

// A string literal as a template argument: the name of a JSON member.
template <size_t Size>
struct MemberName {
    char text[Size];
    consteval MemberName(const char (&name)[Size]) { std::copy_n(name, Size, text); }
    std::string_view View() const { return {text, Size - 1}; }
};

// A request whose body is a JSON object with these members. All values are sent as strings, numbers too.
//
//     using GivePowerRequest = JsonRequest<RequestInstruction::GivePower, "lordId", "power">;
template <RequestInstruction Instruction, MemberName... Names>
struct JsonRequest : BaseRequest {
    template <class... Values>
    requires(sizeof...(Values) == sizeof...(Names)) explicit JsonRequest(const Values&... values)
        : BaseRequest{Instruction, {}} {
        JsonBody body;
        (AddMember(body, Names.View(), values), ...);
        data = PacketBody::CheckSize(body.Take());
    }

private:
    template <class T>
    static void AddMember(JsonBody& body, std::string_view name, const T& value) {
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
