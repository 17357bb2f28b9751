#pragma once

#include <string>
#include <string_view>

namespace local_server {

// Passwords arrive enciphered under a key that client and server share. Refuses a text that is no such password.
std::u16string DecodePassword(std::string_view text, std::string_view key);

}  // namespace local_server
