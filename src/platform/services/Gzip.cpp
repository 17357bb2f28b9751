/*
 * Compresses and decompresses whole strings in memory with zlib, in the gzip format.
 */
#include "platform/services/Gzip.h"

#include <zlib.h>

#include <algorithm>

namespace {

constexpr int GzipWindow = 15 + 16;  // largest window size, plus 16 for the gzip format

// zlib only reads its input; the cast is needed because next_in isn't a pointer to const by
// default.
Bytef* ToZlibInput(std::string_view bytes) {
    return reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
}

}  // namespace

std::string Gzip::Compress(std::string_view bytes) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK) return "";
    std::string result(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = ToZlibInput(bytes);
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(result.data());
    stream.avail_out = static_cast<uInt>(result.size());
    // deflateBound gave the size for the worst case, so a single call with Z_FINISH completes the
    // data.
    deflate(&stream, Z_FINISH);
    result.resize(stream.total_out);
    deflateEnd(&stream);
    return result;
}

std::optional<std::string> Gzip::Decompress(std::string_view bytes, size_t maxSize) {
    z_stream stream{};
    if (inflateInit2(&stream, GzipWindow) != Z_OK) return {};
    stream.next_in = ToZlibInput(bytes);
    stream.avail_in = static_cast<uInt>(bytes.size());
    std::string result;
    int status = Z_OK;
    // The size is checked after each chunk of 16 KB, so a small input that expands hugely stops at
    // most one chunk above maxSize. Truncated input ends the loop with Z_BUF_ERROR, since inflate
    // can't get any further.
    while (status == Z_OK && result.size() <= maxSize) {
        char chunk[16 << 10];
        stream.next_out = reinterpret_cast<Bytef*>(chunk);
        stream.avail_out = sizeof chunk;
        status = inflate(&stream, Z_NO_FLUSH);
        result.append(chunk, sizeof chunk - stream.avail_out);
    }
    inflateEnd(&stream);
    if (status != Z_STREAM_END || result.size() > maxSize) return {};
    return result;
}
