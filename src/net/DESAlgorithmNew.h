#pragma once

#include <string>
#include <string_view>

// Encrypts passwords for requests: DES in blocks, with a key that client and server share. The encrypted bytes are
// escaped like those of a URL. Unlike standard DES, the bits of a byte are counted from the lowest one.
namespace DESAlgorithmNew {

std::string EncodePwd(std::string_view sourcePwd, std::string_view securityKey);
std::string DecodePwd(std::string_view pwd, std::string_view securityKey);

}  // namespace DESAlgorithmNew
