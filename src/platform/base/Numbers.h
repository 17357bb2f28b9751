#pragma once
#include <cstdint>
#include <numbers>
#include <optional>
#include <string_view>

constexpr float Pi = std::numbers::pi_v<float>;

// Conversions from floating point to int: clamp to the range of int; NaN becomes 0.
int Truncate(double value);
int RoundHalfEven(double value);
int Ceil(double value);
int Floor(double value);

// Locale-independent. Returns nullopt unless the whole text is a number; a sign and surrounding whitespace are allowed.
std::optional<int> ParseInt(std::string_view text);
std::optional<int64_t> ParseInt64(std::string_view text);
std::optional<uint64_t> ParseUInt64(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);
