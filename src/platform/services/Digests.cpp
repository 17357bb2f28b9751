/*
 * Computes digests with OpenSSL as raw bytes, then writes them as Base64 or hex text; the Base64
 * conversion can also be called by itself, in both directions.
 */
#include "platform/services/Digests.h"

#include <openssl/evp.h>

namespace {

std::string Digest(const EVP_MD* algorithm, std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int size = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &size, algorithm, nullptr);
    return {reinterpret_cast<char*>(digest), size};
}

}  // namespace

std::string Digests::Sha1Base64(std::string_view bytes) {
    return ToBase64(Digest(EVP_sha1(), bytes));
}

std::string Digests::Md5Hex(std::string_view bytes) {
    static constexpr char hexDigits[] = "0123456789abcdef";
    std::string text;
    for (const char c : Digest(EVP_md5(), bytes)) {
        // Unsigned, since a negative char would give a negative index. Byte 0xAB gives 10 and 11,
        // hence "ab".
        const auto byte = static_cast<unsigned char>(c);
        text.append({hexDigits[byte >> 4], hexDigits[byte & 15]});
    }
    return text;
}

std::string Digests::ToBase64(std::string_view bytes) {
    // Each started group of 3 bytes takes 4 characters: 4 bytes need (4 + 2) / 3 * 4 = 8. The zero
    // that OpenSSL writes after them falls on the string's own terminator.
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), reinterpret_cast<const unsigned char*>(bytes.data()),
                    static_cast<int>(bytes.size()));
    return text;
}

std::string Digests::FromBase64(std::string_view text) {
    std::string bytes(text.size() / 4 * 3, '\0');
    const int size =
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                        reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
    if (size < 0 || text.size() % 4 != 0) return "";
    // The padding was decoded as zero bytes: cut it off.
    const size_t paddingSize = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    bytes.resize(static_cast<size_t>(size) - paddingSize);
    // Encoding the result again must give the same text, which refuses input that the decoder
    // tolerates, such as leading spaces. For "QQ==", 3 decoded bytes less 2 for the padding leave
    // "A".
    return ToBase64(bytes) == text ? bytes : "";
}
