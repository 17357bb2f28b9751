#pragma once
#include <string>
#include <string_view>

class NetReader;

// Texts that other players have written. A server may let anything through, so they are reduced where they arrive to
// what the game's own text inputs accept: no colour tags, no line breaks, no characters that the font lacks, and
// limited lengths.
namespace PlayerTexts {

std::string CleanName(std::string_view name);  // "无名氏" if nothing of it is visible
std::string ReadName(NetReader& reader);
std::string ReadGangName(NetReader& reader);
std::string ReadChatMessage(NetReader& reader);
std::string ReadMailArgument(NetReader& reader);  // a name, or a sentence with names
std::string ReadNotice(NetReader& reader);        // only limits the length, since notices may have coloured words

}  // namespace PlayerTexts
