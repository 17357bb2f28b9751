#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "net/ActionResult.h"

// Writes replies and reads requests as the server does. It shares no code with the client, so that the tests find
// errors in the client's encoding. A reply is described field by field:
//
//     status=0 name='Liu' isOpen=true 1b awards=[ typeId=5s num=7 | typeId=6s num=8 ] hero=record 21 'Cao' 3s
//
// Numbers have 4 bytes, 5s (short) has 2, 5b (byte) 1, 1.5f (float) 4 and 5d (date) 8; 5e (enumeration) has 2 and is
// read as an int. "key=" means that the result must have the value under that key. "true", "false" and "record" write
// nothing: they name the expected value, which the client reads from the values that follow.
// Lists: "[ | ]" has items that begin with their length, "( | )" items without it, "{ }" is a single item with its
// length.
struct Wire {
    std::string bytes;     // body of the reply
    std::string expected;  // expected result, in the format of Show

    explicit Wire(std::string_view text, int countWidth = 4);  // countWidth: bytes of the count before a text or list

    // Lists the contents of a result:
    //
    //     status=0 name='Liu' isOpen=true awards=[ typeId=5s num=7 | typeId=6s num=8 ] hero=record
    static std::string Show(const ActionResult& result);

    static std::string Number(int64_t value, int width);
    static std::string Text(std::string_view text, int countWidth = 4);
    static std::string Reply(int status, int msgId, std::string_view description, int actionId, std::string_view body);

    static std::string Unescape(std::string_view text);
    // The fields of a request between its action id and its signature.
    static std::string Fields(std::string_view request);
};
