#pragma once

#include <string>
#include <string_view>

namespace local_server {

// Decrypts a password, with the key that client and server share. Refuses the request if the text can't be decrypted.
std::u16string DecodePassword(std::string_view text, std::string_view key);

}  // namespace local_server
