#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "net/ActionResult.h"

// The action protocol as its other side writes it, apart from the client's own code. A reply is written field by field:
//
//     status=i0 name=tLiu awards=[ typeId=s5 num=i7 | typeId=s6 num=i8 ] s1
//
// i, s and b are numbers of 4, 2 and 1 bytes, f a float, d a date, t a text; E and e are enumerations of 4 and 2 bytes.
// "i5/s" is sent with 2 bytes and kept with 4. A value after "=" is expected under that key, after "?" as a flag that
// is set unless the value is 0 ("key?1s0" says otherwise, "key?1" stands for no bytes at all); one without a key is
// expected nowhere. "[ ]" is a list of records, "( )" one without frames, "|" parts its items; "{ }" is a single
// record. "name@" expects some other object under the name.
struct Wire {
    std::string bytes;     // of the body
    std::string expected;  // as Show writes it

    explicit Wire(std::string_view text);

    // What a result holds: "status=i0 name=tLiu awards=[typeId=s5 num=i7|typeId=s6 num=i8]".
    static std::string Show(const ActionResult& result);

    static std::string Number(int64_t value, int width);
    static std::string Text(std::string_view text);
    static std::string Reply(int status, int msgId, std::string_view description, int actionId, std::string_view body);

    static std::string Unescape(std::string_view text);
    // The fields of a request between its action id and its sign.
    static std::string Fields(std::string_view request);
};
