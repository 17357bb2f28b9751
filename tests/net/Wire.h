#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "net/ActionResult.h"

// The action protocol as its other side writes it, apart from the client's own code. A reply is written field by field:
//
//     status=0 name='Liu' isOpen=true 1b awards=[ typeId=5s num=7 | typeId=6s num=8 ] hero=record 21 'Cao' 3s
//
// Numbers have 4 bytes, 5s (short) has 2, 5b (byte) 1, 1.5f (float) 4 and 5d (date) 8; 5e (enumeration) has 2 and is
// kept as an int. What stands under a key is expected there: of a flag, true or false, and of a record only that it is
// there; the values that they are read from follow. "[ | ]" is a list whose items begin with their length, "( | )" one
// without lengths, and "{ }" a single item with its length.
struct Wire {
    std::string bytes;     // of the body
    std::string expected;  // as Show writes it

    explicit Wire(std::string_view text, int countWidth = 4);  // bytes before a text and a list

    // What a result holds: "status=0 name='Liu' isOpen=true awards=[ typeId=5s num=7 | typeId=6s num=8 ] hero=record".
    static std::string Show(const ActionResult& result);

    static std::string Number(int64_t value, int width);
    static std::string Text(std::string_view text, int countWidth = 4);
    static std::string Reply(int status, int msgId, std::string_view description, int actionId, std::string_view body);

    static std::string Unescape(std::string_view text);
    // The fields of a request between its action id and its sign.
    static std::string Fields(std::string_view request);
};
