#pragma once
#include <string>
#include <string_view>

namespace Digests {

std::string Sha1Base64(std::string_view bytes);
std::string Md5Hex(std::string_view bytes);  // in lower-case hex digits

std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);  // empty if the text isn't valid Base64

}  // namespace Digests
