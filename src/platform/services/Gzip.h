#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Gzip {

std::string Compress(std::string_view bytes);
// nullopt if the data is damaged or larger than the limit after decompression.
std::optional<std::string> Decompress(std::string_view bytes, size_t maxSize = 64 << 20);

}  // namespace Gzip
