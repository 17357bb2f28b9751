#pragma once
#include <cstdint>
#include <string>
#include <vector>

// Chance, for the main thread. A test supplies the numbers that are drawn next.
namespace Random {

int Range(int from, int to);                   // from, or up to but without to
float Fraction(float from = 0, float to = 1);  // both ends can be drawn
std::vector<int> Permutation(int count);       // 0 to count - 1 in any order
std::string Identifier();                      // a new identifier: "8-4-4-4-12" hexadecimal digits
uint32_t Number();                             // any 32 bits

// The next draws, one value each, moved into the range that is asked for; chance goes on after the last.
void Script(std::vector<double> values);
void Seed(uint32_t seed);

}  // namespace Random
