#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

// From float to int: what is too large becomes the nearest int, what is no number becomes 0.
int Truncate(double value);
int RoundHalfEven(double value);
int Ceil(double value);
int Floor(double value);

// The whole text is the number, or there is none; blanks around it and a sign are allowed, whatever the locale.
std::optional<int> ParseInt(std::string_view text);
std::optional<int64_t> ParseInt64(std::string_view text);
std::optional<uint64_t> ParseUInt64(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);
