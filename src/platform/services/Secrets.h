#pragma once
#include <optional>
#include <string>
#include <string_view>

// Texts that must not lie about readable, such as the remembered password. Kept enciphered, with the key elsewhere; an
// entry that was damaged or belongs to another key reads as absent.
namespace Secrets {

std::optional<std::string> Text(std::string_view key);
void Set(std::string_view key, std::string_view text);

}  // namespace Secrets
