#pragma once
#include <cstdint>
#include <string>
#include <vector>

// Random numbers for the main thread. Tests can set the next results.
namespace Random {

int Range(int from, int to);                   // `to` is excluded
float Fraction(float from = 0, float to = 1);  // both limits are included
std::vector<int> Permutation(int count);       // 0 to count - 1 in random order
std::string Identifier();                      // a UUID
uint32_t Bits();                               // 32 random bits

// Sets the results of the next calls, mapped to the requested range; after the last one the numbers are random again.
void SetNextResults(std::vector<double> values);
void Seed(uint32_t seed);

}  // namespace Random
