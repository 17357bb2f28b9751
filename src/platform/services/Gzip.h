#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Gzip {

std::string Compress(std::string_view bytes);
// None when the bytes are damaged or would grow beyond the limit.
std::optional<std::string> Decompress(std::string_view bytes, size_t limit = 64 << 20);

}  // namespace Gzip
