#pragma once

#include <string_view>
#include <vector>

// Generates all sounds and music; there are no recordings. Mono, with samples from -1 to 1.
namespace Synth {

constexpr int Rate = 32000;  // samples per second

std::vector<float> Sound(std::string_view name);  // its SoundKind alone decides how it sounds
std::vector<float> Music(std::string_view name);  // can be looped without a gap

}  // namespace Synth
