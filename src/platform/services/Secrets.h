#pragma once
#include <optional>
#include <string>
#include <string_view>

// Encrypted storage for texts such as the remembered password; the key is in a separate file. An entry that is damaged
// or was encrypted with another key reads as missing.
namespace Secrets {

std::optional<std::string> Text(std::string_view key);
void Set(std::string_view key, std::string_view text);

}  // namespace Secrets
