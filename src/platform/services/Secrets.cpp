/*
 * Enciphers texts and keeps them as Base64 in a TextStore. Set takes the key from ReadKey, or
 * makes a new one and queues its file to be saved with the entries. Text goes the opposite way and
 * returns nullopt if the entry or the key is missing or the tag doesn't match. Until the key file
 * is written, newKey is what lets both find the same key.
 */
#include "platform/services/Secrets.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>

#include "platform/base/Log.h"
#include "platform/services/Digests.h"
#include "platform/services/Files.h"
#include "platform/services/TextStore.h"

namespace {

constexpr const char* KeyFile = "keys/secrets.key";
constexpr size_t KeySize = 32;
constexpr size_t NonceSize = 12;
constexpr size_t TagSize = 16;

TextStore store("secrets.json");

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}
const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

std::string RandomBytes(size_t count) {
    std::string bytes(count, '\0');
    return RAND_bytes(Bytes(bytes), static_cast<int>(count)) == 1 ? bytes : "";
}

// A new key, kept in memory since its file is saved later, or can't be saved yet.
struct NewKey {
    std::string key;
    std::string folder;  // the writable folder that it belongs to
} newKey;

// A key file of exactly 32 bytes takes precedence. Otherwise the key in memory counts, but only
// for the folder it was made for. An empty result tells Set to make a key.
std::string ReadKey() {
    std::string key = Files::Exists(KeyFile) ? Files::Read(KeyFile).bytes : "";
    if (key.size() == KeySize) return key;
    return newKey.folder == Files::WritableFolder() ? newKey.key : "";
}

// AES-256-GCM. An entry consists of nonce, tag and ciphertext. Its name is authenticated as well, so that entries can't
// be swapped.
std::optional<std::string> Encrypt(const std::string& key, std::string_view name, std::string_view text) {
    const Cipher cipher(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    // Each entry needs a fresh nonce, since GCM loses its protection if one is used twice with the
    // same key.
    std::string nonce = RandomBytes(NonceSize);
    std::string tag(TagSize, '\0');
    std::string result(text.size(), '\0');
    int length = 0;
    const bool isDone =
        !nonce.empty() && EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(nonce)) == 1 &&
        EVP_EncryptUpdate(cipher.get(), nullptr, &length, Bytes(name), static_cast<int>(name.size())) == 1 &&
        EVP_EncryptUpdate(cipher.get(), Bytes(result), &length, Bytes(text), static_cast<int>(text.size())) == 1 &&
        EVP_EncryptFinal_ex(cipher.get(), Bytes(result) + length, &length) == 1 &&
        EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, TagSize, tag.data()) == 1;
    // A text of 5 bytes becomes 12 + 16 + 5 = 33 bytes, which are 44 characters in Base64.
    return isDone ? std::optional(nonce + tag + result) : std::nullopt;
}

std::optional<std::string> Decrypt(const std::string& key, std::string_view name, std::string_view entry) {
    // An entry below 28 bytes can't hold nonce and tag, and substr throws if it starts beyond the
    // end.
    if (entry.size() < NonceSize + TagSize) return {};
    const std::string_view nonce = entry.substr(0, NonceSize);
    std::string tag(entry.substr(NonceSize, TagSize));
    const std::string_view text = entry.substr(NonceSize + TagSize);
    const Cipher cipher(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    std::string result(text.size(), '\0');
    int length = 0;
    // The tag must be set before the final call, which compares it. The result mustn't be used
    // unless that call succeeds.
    const bool isDone =
        EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(nonce)) == 1 &&
        EVP_DecryptUpdate(cipher.get(), nullptr, &length, Bytes(name), static_cast<int>(name.size())) == 1 &&
        EVP_DecryptUpdate(cipher.get(), Bytes(result), &length, Bytes(text), static_cast<int>(text.size())) == 1 &&
        EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, TagSize, tag.data()) == 1 &&
        EVP_DecryptFinal_ex(cipher.get(), Bytes(result) + length, &length) == 1;
    return isDone ? std::optional(result) : std::nullopt;
}

}  // namespace

std::optional<std::string> Secrets::Text(std::string_view key) {
    const std::string* entry = store.Find(key);
    const std::string cipherKey = entry ? ReadKey() : "";
    return cipherKey.empty() ? std::nullopt : Decrypt(cipherKey, key, Digests::FromBase64(*entry));
}

void Secrets::Set(std::string_view key, std::string_view text) {
    std::string cipherKey = ReadKey();
    if (cipherKey.empty()) {
        cipherKey = RandomBytes(KeySize);
        if (cipherKey.empty()) return Log::Error("No key to keep secrets with");
        // Remembered at once: without it, a second Set before the file is saved would make another
        // key, and the first entry would become unreadable.
        newKey = {cipherKey, Files::WritableFolder()};
        TextStore::AddFile(KeyFile, cipherKey);
    }
    if (const auto entry = Encrypt(cipherKey, key, text))
        store.Set(key, Digests::ToBase64(*entry));
    else
        Log::Error("A secret can't be enciphered");
}
