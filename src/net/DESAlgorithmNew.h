#pragma once

#include <string>
#include <string_view>

// How a password travels: enciphered block by block under the key that client and server share, as text for a request.
// It is the old block cipher of the server's makers, which counts the bits of a byte from the lowest one.
namespace DESAlgorithmNew {

std::string EncodePwd(std::string_view sourcePwd, std::string_view securityKey);
std::string DecodePwd(std::string_view pwd, std::string_view securityKey);

}  // namespace DESAlgorithmNew
