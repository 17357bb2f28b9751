#pragma once

#include <string>
#include <string_view>

namespace local_server {

std::string Md5(std::string_view bytes);     // returns lower-case hexadecimal
std::string Sha1(std::string_view bytes);    // returns Base64
std::string Sha256(std::string_view bytes);  // returns Base64

}  // namespace local_server
