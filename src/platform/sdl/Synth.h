#pragma once

#include <string_view>
#include <vector>

// Makes what is heard: there are no recordings. One channel, values from -1 to 1.
namespace Synth {

constexpr int Rate = 32000;  // values a second

std::vector<float> Sound(std::string_view kind);  // one of the words of Sound::Kind
std::vector<float> Music(std::string_view name);  // a calm piece whose end leads to its start

}  // namespace Synth
