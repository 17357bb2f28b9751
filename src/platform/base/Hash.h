#pragma once

#include <algorithm>
#include <bit>
#include <cstdint>
#include <cstring>

// Fast hashing to detect changes in memory. The result depends on the processor, so it can't be stored or sent.
constexpr uint64_t HashSeed = 0x9E3779B97F4A7C15u;
constexpr uint64_t HashFactor = 0xD6E8FEB86659FD93u;

inline uint64_t MixBits(uint64_t hash, uint64_t value) {
    hash = (hash ^ value) * HashFactor;
    return hash ^ hash >> 32;
}

inline uint64_t MixBytes(uint64_t hash, const void* data, size_t size) {
    const auto* bytes = static_cast<const char*>(data);
    uint64_t partialHashes[4] = {hash, hash + HashSeed, hash ^ HashFactor, size};
    for (; size >= 32; size -= 32, bytes += 32) {  // hashes four values independently, which is faster for large meshes
        uint64_t values[4];
        std::memcpy(values, bytes, 32);
        for (int i = 0; i < 4; ++i) partialHashes[i] = std::rotl((partialHashes[i] ^ values[i]) * HashFactor, 29);
    }
    hash = MixBits(MixBits(MixBits(partialHashes[0], partialHashes[1]), partialHashes[2]), partialHashes[3]);
    for (; size > 0; size -= std::min<size_t>(size, 8), bytes += 8) {
        uint64_t value = 0;
        std::memcpy(&value, bytes, std::min<size_t>(size, 8));
        hash = MixBits(hash, value);
    }
    return hash;
}
