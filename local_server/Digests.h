#pragma once

#include <string>
#include <string_view>

namespace local_server {

std::string Md5(std::string_view bytes);     // lower-case hexadecimal
std::string Sha1(std::string_view bytes);    // in Base64
std::string Sha256(std::string_view bytes);  // in Base64

}  // namespace local_server
