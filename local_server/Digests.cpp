#include "Digests.h"

#include <openssl/evp.h>

namespace local_server {

static std::string ComputeDigest(std::string_view bytes, const EVP_MD* algorithm) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &size, algorithm, nullptr);
    return std::string(digest, digest + size);
}

static std::string Base64(const std::string& bytes) {
    unsigned char text[2 * EVP_MAX_MD_SIZE];
    int size = EVP_EncodeBlock(text, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    return std::string(text, text + size);
}

std::string Md5(std::string_view bytes) {
    std::string text;
    for (unsigned char byte : ComputeDigest(bytes, EVP_md5())) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::string Sha1(std::string_view bytes) {
    return Base64(ComputeDigest(bytes, EVP_sha1()));
}

std::string Sha256(std::string_view bytes) {
    return Base64(ComputeDigest(bytes, EVP_sha256()));
}

}  // namespace local_server
