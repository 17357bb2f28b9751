/*
 * Turns a text into an escaped ciphertext and back. EncodePwd splits the text into UTF-16 bytes,
 * ProcessBlocks pads them and hands each block of eight to Encrypt, and the result is escaped;
 * DecodePwd takes the reverse steps with Decrypt. Both directions share the tables,
 * GenerateRoundKeys and FeistelFunction, so after a change to one of these, text encoded earlier
 * can no longer be decoded.
 */
#include "net/DESAlgorithmNew.h"

#include <algorithm>
#include <array>
#include <bitset>
#include <cstdint>

#include "platform/base/Text.h"

namespace {

// The standard tables of DES, in which bits are counted from 1.
constexpr std::array<uint8_t, 56> PC1_Table = {
    57, 49, 41, 33, 25, 17, 9,  1, 58, 50, 42, 34, 26, 18, 10, 2, 59, 51, 43, 35, 27, 19, 11, 3, 60, 52, 44, 36,
    63, 55, 47, 39, 31, 23, 15, 7, 62, 54, 46, 38, 30, 22, 14, 6, 61, 53, 45, 37, 29, 21, 13, 5, 28, 20, 12, 4};
// Leaves out eight of the 56 bits. The first 24 entries pick from the first half of the key, the
// last 24 from the second.
constexpr std::array<uint8_t, 48> PC2_TABLE = {14, 17, 11, 24, 1,  5,  3,  28, 15, 6,  21, 10, 23, 19, 12, 4,
                                               26, 8,  16, 7,  27, 20, 13, 2,  41, 52, 31, 37, 47, 55, 30, 40,
                                               51, 45, 33, 48, 44, 49, 39, 56, 34, 53, 46, 42, 50, 36, 29, 32};
// The shifts add up to 28, so each half is back in its starting position after the last round.
constexpr std::array<uint8_t, 16> LOOP_TABLE = {1, 1, 2, 2, 2, 2, 2, 2, 1, 2, 2, 2, 2, 2, 2, 1};
constexpr std::array<uint8_t, 64> IP_TABLE = {58, 50, 42, 34, 26, 18, 10, 2, 60, 52, 44, 36, 28, 20, 12, 4,
                                              62, 54, 46, 38, 30, 22, 14, 6, 64, 56, 48, 40, 32, 24, 16, 8,
                                              57, 49, 41, 33, 25, 17, 9,  1, 59, 51, 43, 35, 27, 19, 11, 3,
                                              61, 53, 45, 37, 29, 21, 13, 5, 63, 55, 47, 39, 31, 23, 15, 7};
// Undoes IP_TABLE. For example, IP_TABLE starts with 58 and moves bit 57 to bit 0; the entry at
// index 57 here is 1 and moves bit 0 back to bit 57.
constexpr std::array<uint8_t, 64> IPR_TABLE = {40, 8, 48, 16, 56, 24, 64, 32, 39, 7, 47, 15, 55, 23, 63, 31,
                                               38, 6, 46, 14, 54, 22, 62, 30, 37, 5, 45, 13, 53, 21, 61, 29,
                                               36, 4, 44, 12, 52, 20, 60, 28, 35, 3, 43, 11, 51, 19, 59, 27,
                                               34, 2, 42, 10, 50, 18, 58, 26, 33, 1, 41, 9,  49, 17, 57, 25};
// Widens groups of four bits to six by repeating the bits at their edges: the first group reads
// bits 32 and 1 to 5, the second bits 4 to 9.
constexpr std::array<uint8_t, 48> E_TABLE = {32, 1,  2,  3,  4,  5,  4,  5,  6,  7,  8,  9,  8,  9,  10, 11,
                                             12, 13, 12, 13, 14, 15, 16, 17, 16, 17, 18, 19, 20, 21, 20, 21,
                                             22, 23, 24, 25, 24, 25, 26, 27, 28, 29, 28, 29, 30, 31, 32, 1};
constexpr std::array<uint8_t, 32> P_TABLE = {16, 7, 20, 21, 29, 12, 28, 17, 1,  15, 23, 26, 5,  18, 31, 10,
                                             2,  8, 24, 14, 32, 27, 3,  9,  19, 13, 30, 6,  22, 11, 4,  25};
constexpr std::array<uint8_t, 512> S_BOXSINGLE = {
    14, 4,  13, 1,  2,  15, 11, 8,  3,  10, 6,  12, 5,  9,  0,  7,  0,  15, 7,  4,  14, 2,  13, 1,  10, 6,  12, 11, 9,
    5,  3,  8,  4,  1,  14, 8,  13, 6,  2,  11, 15, 12, 9,  7,  3,  10, 5,  0,  15, 12, 8,  2,  4,  9,  1,  7,  5,  11,
    3,  14, 10, 0,  6,  13, 15, 1,  8,  14, 6,  11, 3,  4,  9,  7,  2,  13, 12, 0,  5,  10, 3,  13, 4,  7,  15, 2,  8,
    14, 12, 0,  1,  10, 6,  9,  11, 5,  0,  14, 7,  11, 10, 4,  13, 1,  5,  8,  12, 6,  9,  3,  2,  15, 13, 8,  10, 1,
    3,  15, 4,  2,  11, 6,  7,  12, 0,  5,  14, 9,  10, 0,  9,  14, 6,  3,  15, 5,  1,  13, 12, 7,  11, 4,  2,  8,  13,
    7,  0,  9,  3,  4,  6,  10, 2,  8,  5,  14, 12, 11, 15, 1,  13, 6,  4,  9,  8,  15, 3,  0,  11, 1,  2,  12, 5,  10,
    14, 7,  1,  10, 13, 0,  6,  9,  8,  7,  4,  15, 14, 3,  11, 5,  2,  12, 7,  13, 14, 3,  0,  6,  9,  10, 1,  2,  8,
    5,  11, 12, 4,  15, 13, 8,  11, 5,  6,  15, 0,  3,  4,  7,  2,  12, 1,  10, 14, 9,  10, 6,  9,  0,  12, 11, 7,  13,
    15, 1,  3,  14, 5,  2,  8,  4,  3,  15, 0,  6,  10, 1,  13, 8,  9,  4,  5,  11, 12, 7,  2,  14, 2,  12, 4,  1,  7,
    10, 11, 6,  8,  5,  3,  15, 13, 0,  14, 9,  14, 11, 2,  12, 4,  7,  13, 1,  5,  0,  15, 10, 3,  9,  8,  6,  4,  2,
    1,  11, 10, 13, 7,  8,  15, 9,  12, 5,  6,  3,  0,  14, 11, 8,  12, 7,  1,  14, 2,  13, 6,  15, 0,  9,  10, 4,  5,
    3,  12, 1,  10, 15, 9,  2,  6,  8,  0,  13, 3,  4,  14, 7,  5,  11, 10, 15, 4,  2,  7,  12, 9,  5,  6,  1,  13, 14,
    0,  11, 3,  8,  9,  14, 15, 5,  2,  8,  12, 3,  7,  0,  4,  10, 1,  13, 11, 6,  4,  3,  2,  12, 9,  5,  15, 10, 11,
    14, 1,  7,  6,  0,  8,  13, 4,  11, 2,  14, 15, 0,  8,  13, 3,  12, 9,  7,  5,  10, 6,  1,  13, 0,  11, 7,  4,  9,
    1,  10, 14, 3,  5,  12, 2,  15, 8,  6,  1,  4,  11, 13, 12, 3,  7,  14, 10, 15, 6,  8,  0,  5,  9,  2,  6,  11, 13,
    8,  1,  4,  10, 7,  9,  5,  0,  15, 14, 2,  3,  12, 13, 2,  8,  4,  6,  15, 11, 1,  10, 9,  3,  14, 5,  0,  12, 7,
    1,  15, 13, 8,  10, 3,  7,  4,  12, 5,  6,  11, 0,  14, 9,  2,  7,  11, 4,  1,  9,  12, 14, 2,  0,  6,  10, 13, 15,
    3,  5,  8,  2,  1,  14, 7,  4,  10, 8,  13, 15, 12, 9,  0,  3,  5,  6,  11};

// A block of bits, counted from 0; the tables of DES count from 1.
template <size_t Count>
using Bits = std::bitset<Count>;

// Entry i of the table names the source of result bit i, so the length of the table sets the size
// of the result. Entries must lie between 1 and From, because the bitset doesn't check the index.
template <size_t To, size_t From>
Bits<To> Permute(const Bits<From>& bits, const std::array<uint8_t, To>& table) {
    Bits<To> result;
    for (size_t i = 0; i < To; ++i) result[i] = bits[table[i] - 1u];
    return result;
}

// Needs at least eight bytes. The lowest bit of the first byte becomes bit 0; AppendBits writes
// bytes in the same order.
Bits<64> ToBits(std::string_view bytes) {
    Bits<64> bits;
    for (size_t i = 0; i < 64; ++i) bits[i] = (static_cast<uint8_t>(bytes[i / 8]) >> (i % 8)) & 1;
    return bits;
}

void AppendBits(std::string& bytes, const Bits<64>& bits) {
    for (int i = 0; i < 8; ++i) bytes += static_cast<char>((bits.to_ullong() >> (8 * i)) & 0xFF);
}

using RoundKeys = std::array<Bits<48>, 16>;

RoundKeys GenerateRoundKeys(std::string_view securityKey) {
    // Only the first eight bytes of the key count, and a shorter key is filled up with zero bytes.
    std::string bytes(securityKey.substr(0, 8));
    bytes.resize(8);
    Bits<56> halves = Permute(ToBits(bytes), PC1_Table);
    RoundKeys keys;
    for (size_t round = 0; round < keys.size(); ++round) {
        Bits<56> rotatedKey;
        for (size_t i = 0; i < 28; ++i) {
            // Rotates each half by itself. With a shift of 1, position 27 takes bit 0 and position
            // 55 takes bit 28. This needs a second bitset, since bit 0 would already be
            // overwritten when position 27 reads it.
            const size_t from = (i + LOOP_TABLE[round]) % 28;
            rotatedKey[i] = halves[from];
            rotatedKey[i + 28] = halves[from + 28];
        }
        halves = rotatedKey;
        keys[round] = Permute(halves, PC2_TABLE);
    }
    return keys;
}

Bits<32> FeistelFunction(const Bits<32>& half, const Bits<48>& key) {
    const Bits<48> expandedHalf = Permute(half, E_TABLE) ^ key;
    Bits<32> result;
    for (size_t group = 0; group < 8; ++group) {
        const size_t firstBit = group * 6;
        // The outer two of the six bits choose the row, the inner four the column, highest bit
        // first. In group 0, the bits 1 0 1 1 0 1 give row 3 and column 6, thus entry 54, which is
        // 1. The value is stored lowest bit first, so it sets only result bit 0.
        const size_t row = 2u * expandedHalf[firstBit] + expandedHalf[firstBit + 5];
        const size_t column = 8u * expandedHalf[firstBit + 1] + 4u * expandedHalf[firstBit + 2] +
                              2u * expandedHalf[firstBit + 3] + expandedHalf[firstBit + 4];
        const unsigned value = S_BOXSINGLE[group * 64 + row * 16 + column];
        for (size_t i = 0; i < 4; ++i) result[group * 4 + i] = (value >> i) & 1;
    }
    return Permute(result, P_TABLE);
}

Bits<64> JoinHalves(const Bits<32>& left, const Bits<32>& right) {
    return Bits<64>(right.to_ullong() << 32 | left.to_ullong());
}

void Encrypt(std::string& result, std::string_view block, const RoundKeys& keys) {
    const uint64_t permutedBlock = Permute(ToBits(block), IP_TABLE).to_ullong();
    Bits<32> left(permutedBlock & 0xFFFFFFFF), right(permutedBlock >> 32);
    // Each round changes one half by XOR with a function of the other, which is passed on
    // unchanged; that is why a round can be undone without inverting FeistelFunction. The halves
    // aren't swapped after the last round, and Decrypt relies on that.
    for (const auto& key : keys) {
        const Bits<32> previousHalf = right;
        right = FeistelFunction(right, key) ^ left;
        left = previousHalf;
    }
    AppendBits(result, Permute(JoinHalves(left, right), IPR_TABLE));
}

void Decrypt(std::string& result, std::string_view block, const RoundKeys& keys) {
    const uint64_t permutedBlock = Permute(ToBits(block), IP_TABLE).to_ullong();
    Bits<32> left(permutedBlock & 0xFFFFFFFF), right(permutedBlock >> 32);
    // Undoes the rounds from the last to the first. After a round of Encrypt, left holds the old
    // right half, so the function is applied to left here, with the same round key, to recover the
    // other half.
    for (auto key = keys.rbegin(); key != keys.rend(); ++key) {
        const Bits<32> previousHalf = left;
        left = FeistelFunction(left, *key) ^ right;
        right = previousHalf;
    }
    AppendBits(result, Permute(JoinHalves(left, right), IPR_TABLE));
}

std::string ProcessBlocks(std::string bytes, const RoundKeys& keys, decltype(Encrypt)* processBlock) {
    // Rounds up to whole blocks with zero bytes: 10 bytes become 16, while 8 stay 8 and empty
    // input stays empty.
    bytes.resize((bytes.size() + 7) / 8 * 8);
    std::string result;
    for (size_t i = 0; i < bytes.size(); i += 8) processBlock(result, std::string_view(bytes).substr(i, 8), keys);
    return result;
}

bool IsAlphanumeric(char letter) {
    return (letter >= '0' && letter <= '9') || (letter >= 'A' && letter <= 'Z') || (letter >= 'a' && letter <= 'z');
}

int HexValue(char digit) {
    if (digit >= '0' && digit <= '9') return digit - '0';
    if (digit >= 'A' && digit <= 'Z') return digit - 'A' + 10;
    if (digit >= 'a' && digit <= 'z') return digit - 'a' + 10;
    return 0;
}

}  // namespace

std::string DESAlgorithmNew::EncodePwd(std::string_view sourcePwd, std::string_view securityKey) {
    std::string bytes;
    // Each code unit is stored low byte first, the order in which DecodePwd joins the bytes again.
    for (const char16_t codeUnit : Text::ToUtf16(sourcePwd)) {
        bytes += static_cast<char>(codeUnit & 0xFF);
        bytes += static_cast<char>(codeUnit >> 8);
    }
    std::string text;
    for (const char byte : ProcessBlocks(std::move(bytes), GenerateRoundKeys(securityKey), Encrypt)) {
        if (IsAlphanumeric(byte)) {
            text += byte;
            continue;
        }
        constexpr std::string_view HEXCODE = "0123456789ABCDEF";
        text += '%';
        // Without the cast, a negative char would give a negative index. A byte of 0x2F is written
        // as "%2F".
        text += HEXCODE[static_cast<uint8_t>(byte) >> 4];
        text += HEXCODE[byte & 0xF];
    }
    return text;
}

std::string DESAlgorithmNew::DecodePwd(std::string_view pwd, std::string_view securityKey) {
    std::string bytes;
    for (size_t i = 0; i < pwd.size(); ++i) {
        // Any character that isn't alphanumeric starts an escape, not just '%'. The two digits
        // after it form the byte, so "%2F" gives 2 * 16 + 15 = 47. If fewer than two characters
        // follow, only the character itself is skipped.
        if (IsAlphanumeric(pwd[i])) {
            bytes += pwd[i];
        } else if (i + 2 < pwd.size()) {
            bytes += static_cast<char>(HexValue(pwd[i + 1]) << 4 | HexValue(pwd[i + 2]));
            i += 2;
        }
    }
    bytes = ProcessBlocks(std::move(bytes), GenerateRoundKeys(securityKey), Decrypt);
    std::u16string text;
    // The length is a multiple of eight here, so no byte is left without a partner. The zero units
    // at the end are then removed as padding, which also drops null characters that ended the
    // source text.
    for (size_t i = 0; i + 1 < bytes.size(); i += 2)
        text += static_cast<char16_t>(static_cast<uint8_t>(bytes[i]) | static_cast<uint8_t>(bytes[i + 1]) << 8);
    while (!text.empty() && text.back() == 0) text.pop_back();
    return Text::FromUtf16(text);
}
