/*
 * Decrypts passwords with a variant of DES that works on arrays of single bits. DecodePassword
 * undoes the URL escapes, derives sixteen round keys from the key once and then decrypts each
 * block of eight bytes on its own. The decrypted bytes are joined to UTF-16 characters, low byte
 * first. ToBits, FeistelFunction and DecryptBlock must agree on the order of bits, which differs
 * from the standard, so an ordinary DES function can't simply replace them.
 */
#include "Password.h"

#include <algorithm>
#include <array>
#include <cstdint>

#include "Protocol.h"

namespace local_server {

namespace {

// The tables of DES (FIPS 46-3), in which bits are counted from 1.
constexpr std::array<uint8_t, 56> KeyChoice1 = {
    57, 49, 41, 33, 25, 17, 9,  1, 58, 50, 42, 34, 26, 18, 10, 2, 59, 51, 43, 35, 27, 19, 11, 3, 60, 52, 44, 36,
    63, 55, 47, 39, 31, 23, 15, 7, 62, 54, 46, 38, 30, 22, 14, 6, 61, 53, 45, 37, 29, 21, 13, 5, 28, 20, 12, 4};
constexpr std::array<uint8_t, 48> KeyChoice2 = {14, 17, 11, 24, 1,  5,  3,  28, 15, 6,  21, 10, 23, 19, 12, 4,
                                                26, 8,  16, 7,  27, 20, 13, 2,  41, 52, 31, 37, 47, 55, 30, 40,
                                                51, 45, 33, 48, 44, 49, 39, 56, 34, 53, 46, 42, 50, 36, 29, 32};
// The shifts add up to 28, the length of a key half, so after the last round both halves are back
// in their first position.
constexpr std::array<uint8_t, 16> KeyShifts = {1, 1, 2, 2, 2, 2, 2, 2, 1, 2, 2, 2, 2, 2, 2, 1};
constexpr std::array<uint8_t, 64> InitialPermutation = {58, 50, 42, 34, 26, 18, 10, 2, 60, 52, 44, 36, 28, 20, 12, 4,
                                                        62, 54, 46, 38, 30, 22, 14, 6, 64, 56, 48, 40, 32, 24, 16, 8,
                                                        57, 49, 41, 33, 25, 17, 9,  1, 59, 51, 43, 35, 27, 19, 11, 3,
                                                        61, 53, 45, 37, 29, 21, 13, 5, 63, 55, 47, 39, 31, 23, 15, 7};
// Undoes InitialPermutation: the first entry there is 58, and the 58th entry here is 1.
constexpr std::array<uint8_t, 64> FinalPermutation = {40, 8, 48, 16, 56, 24, 64, 32, 39, 7, 47, 15, 55, 23, 63, 31,
                                                      38, 6, 46, 14, 54, 22, 62, 30, 37, 5, 45, 13, 53, 21, 61, 29,
                                                      36, 4, 44, 12, 52, 20, 60, 28, 35, 3, 43, 11, 51, 19, 59, 27,
                                                      34, 2, 42, 10, 50, 18, 58, 26, 33, 1, 41, 9,  49, 17, 57, 25};
// Each row of six bits for a box is four bits of the half with their neighbour on either side,
// wrapping around from 32 to 1.
constexpr std::array<uint8_t, 48> ExpansionTable = {32, 1,  2,  3,  4,  5,  4,  5,  6,  7,  8,  9,  8,  9,  10, 11,
                                                    12, 13, 12, 13, 14, 15, 16, 17, 16, 17, 18, 19, 20, 21, 20, 21,
                                                    22, 23, 24, 25, 24, 25, 26, 27, 28, 29, 28, 29, 30, 31, 32, 1};
constexpr std::array<uint8_t, 32> RoundPermutation = {16, 7, 20, 21, 29, 12, 28, 17, 1,  15, 23, 26, 5,  18, 31, 10,
                                                      2,  8, 24, 14, 32, 27, 3,  9,  19, 13, 30, 6,  22, 11, 4,  25};
// Each string is one box with four rows of sixteen hexadecimal digits, one row after the other.
constexpr std::array<std::string_view, 8> SubstitutionBoxes = {
    "E4D12FB83A6C59070F74E2D1A6CB953841E8D62BFC973A50FC8249175B3EA06D",
    "F18E6B34972DC05A3D47F28EC01A69B50E7BA4D158C6932FD8A13F42B67C05E9",
    "A09E63F51DC7B428D709346A285ECBF1D6498F30B12C5AE71AD069874FE3B52C",
    "7DE3069A1285BC4FD8B56F03472C1AE9A690CB7DF13E52843F06A1D8945BC72E",
    "2C417AB6853FD0E9EB2C47D150FA3986421BAD78F9C5630EB8C71E2D6F09A453",
    "C1AF92680D34E75BAF427C9561DE0B389EF528C3704A1DB6432C95FABE17608D",
    "4B2EF08D3C975A61D0B7491AE35C2F8614BDC37EAF6805926BD814A7950FE23C",
    "D2846FB1A93E50C71FD8A374C56B0E927B419CE206ADF35821E74A8DFC90356B"};

template <size_t Size>
using Bits = std::array<bool, Size>;

// Bit i of the result is the source bit that entry i names, counted from 1. A table can drop bits,
// as KeyChoice2 does, or repeat them, as ExpansionTable does. Its entries must lie between 1 and
// From, since nothing checks them.
template <size_t Size, size_t From>
Bits<Size> PermuteBits(const std::array<uint8_t, Size>& table, const Bits<From>& bits) {
    Bits<Size> result{};
    for (size_t i = 0; i < Size; ++i) result[i] = bits[table[i] - 1];
    return result;
}

// Unlike DES, the bits of a byte are counted from the lowest one.
Bits<64> ToBits(std::string_view block) {
    Bits<64> bits{};
    // Bits of missing bytes stay 0, so a key of fewer than eight bytes works as if it were filled
    // up with zeros.
    for (size_t i = 0; i < block.size() * 8 && i < 64; ++i) bits[i] = block[i / 8] >> (i % 8) & 1;
    return bits;
}

// Only the first eight bytes of the key count. KeyChoice1 also leaves out every eighth bit, which
// in this order is the highest bit of each byte.
std::array<Bits<48>, 16> GenerateRoundKeys(std::string_view key) {
    Bits<56> bits = PermuteBits(KeyChoice1, ToBits(key.substr(0, 8)));
    std::array<Bits<48>, 16> keys;
    for (size_t round = 0; round < 16; ++round) {
        // The two halves of 28 bits rotate separately, and each round goes on from the position of
        // the one before.
        std::rotate(bits.begin(), bits.begin() + KeyShifts[round], bits.begin() + 28);
        std::rotate(bits.begin() + 28, bits.begin() + 28 + KeyShifts[round], bits.end());
        keys[round] = PermuteBits(KeyChoice2, bits);
    }
    return keys;
}

Bits<32> FeistelFunction(const Bits<32>& half, const Bits<48>& key) {
    Bits<48> expandedHalf = PermuteBits(ExpansionTable, half);
    Bits<32> substitutedBits{};
    for (size_t boxIndex = 0; boxIndex < 8; ++boxIndex) {
        int bits = 0;
        for (size_t i = 0; i < 6; ++i) bits = bits << 1 | (expandedHalf[boxIndex * 6 + i] != key[boxIndex * 6 + i]);
        // The outer two of the six bits select the row, the inner four the column. For 011011 in
        // the first box, row 1 and column 13 hold the digit 5, which is stored as 1, 0, 1, 0.
        int row = (bits >> 4 & 2) | (bits & 1);
        char digit = SubstitutionBoxes[boxIndex][row * 16 + (bits >> 1 & 15)];
        int value = digit <= '9' ? digit - '0' : digit - 'A' + 10;
        for (size_t i = 0; i < 4; ++i)
            substitutedBits[boxIndex * 4 + i] = value >> i & 1;  // lowest bit first, unlike DES
    }
    return PermuteBits(RoundPermutation, substitutedBits);
}

std::string DecryptBlock(std::string_view block, const std::array<Bits<48>, 16>& keys) {
    Bits<64> bits = PermuteBits(InitialPermutation, ToBits(block));
    Bits<32> left, right;
    std::copy(bits.begin(), bits.begin() + 32, left.begin());
    std::copy(bits.begin() + 32, bits.end(), right.begin());
    // The round keys are used from last to first, which undoes the encryption. Unlike in DES, the
    // halves aren't swapped after the last round of encryption, so the function is applied to the
    // left half here.
    for (size_t round = 16; round-- > 0;) {
        Bits<32> newLeft = FeistelFunction(left, keys[round]);
        for (size_t i = 0; i < 32; ++i) newLeft[i] = newLeft[i] != right[i];
        right = left;
        left = newLeft;
    }
    std::copy(left.begin(), left.end(), bits.begin());
    std::copy(right.begin(), right.end(), bits.begin() + 32);
    bits = PermuteBits(FinalPermutation, bits);
    std::string bytes(8, '\0');
    // Puts the bits back in the order of ToBits, lowest first. The bytes must start as zeros
    // because bits are only added.
    for (size_t i = 0; i < 64; ++i) bytes[i / 8] |= static_cast<char>(bits[i] << (i % 8));
    return bytes;
}

}  // namespace

std::u16string DecodePassword(std::string_view text, std::string_view key) {
    std::string bytes = UnescapeUrl(text);
    // An empty text passes and gives an empty password. A wrong key isn't noticed here: it yields
    // other characters, not a refusal.
    if (bytes.size() % 8 != 0) Refuse("密码格式错误", BadRequest);

    auto keys = GenerateRoundKeys(key);
    std::u16string password;
    for (size_t start = 0; start < bytes.size(); start += 8) {
        std::string block = DecryptBlock(std::string_view(bytes).substr(start, 8), keys);
        for (size_t i = 0; i < 8; i += 2) {
            // The bytes 2D 4E become the character 4E2D. Without the casts to uint8_t, a low byte
            // from 80 on could be negative as a char and overwrite the high byte.
            password += static_cast<char16_t>(static_cast<uint8_t>(block[i]) | static_cast<uint8_t>(block[i + 1]) << 8);
        }
    }
    while (!password.empty() && password.back() == 0) password.pop_back();
    return password;
}

}  // namespace local_server
