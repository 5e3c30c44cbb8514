/*
 * Turns texts into encrypted Base64 and back by means of OpenSSL, and computes MD5 and SHA-1
 * digests. Encrypt fills up with zeros, runs the cipher in place and encodes; Decrypt takes these
 * steps in reverse and gives none when the Base64 or the block length does not fit. Each pass
 * makes its own context, so a Cipher holds nothing but its key and start block. Failing OpenSSL
 * calls throw.
 */
#include "shell/prefs/Cipher.h"

#include <openssl/evp.h>

#include <memory>
#include <stdexcept>

namespace skip {
namespace {

constexpr std::size_t kBlock = 16;

const unsigned char* BytesOf(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* BytesOf(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string ToBase64(std::string_view bytes) {
  // The extra byte is for the zero that EVP_EncodeBlock writes at the end: 16 bytes need 24
  // characters plus 1, and the resize cuts it off.
  std::string code((bytes.size() + 2) / 3 * 4 + 1, '\0');
  code.resize(EVP_EncodeBlock(BytesOf(code), BytesOf(bytes), static_cast<int>(bytes.size())));
  return code;
}

std::optional<std::string> FromBase64(std::string_view code) {
  if (code.size() % 4 != 0) return {};
  std::string bytes(code.size() / 4 * 3, '\0');
  const int size = EVP_DecodeBlock(BytesOf(bytes), BytesOf(code), static_cast<int>(code.size()));
  if (size < 0) return {};
  // EVP_DecodeBlock counts the filler as decoded zero bytes: 24 characters ending in "==" report
  // 18, of which 16 are real.
  const std::size_t filler = code.ends_with("==") ? 2 : code.ends_with('=') ? 1 : 0;
  bytes.resize(static_cast<std::size_t>(size) - filler);
  return bytes;
}

// One pass over whole blocks, in place.
void Run(std::string& bytes, const std::string& key, const std::string& iv, bool encrypt) {
  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> pass(EVP_CIPHER_CTX_new(),
                                                                        EVP_CIPHER_CTX_free);
  int size = 0;
  // Padding is off and callers pass whole blocks, so one update yields all the output and no final
  // call is needed. With padding on, decryption would hold back the last block.
  if (!pass ||
      EVP_CipherInit_ex(pass.get(), EVP_aes_256_cbc(), nullptr, BytesOf(std::string_view(key)),
                        BytesOf(std::string_view(iv)), encrypt) != 1 ||
      EVP_CIPHER_CTX_set_padding(pass.get(), 0) != 1 ||
      EVP_CipherUpdate(pass.get(), BytesOf(bytes), &size, BytesOf(std::string_view(bytes)),
                       static_cast<int>(bytes.size())) != 1)
    throw std::runtime_error("the cipher does not work");
}

std::string Hashed(std::string_view content, const EVP_MD* way) {
  // Has room for the longest digest, then is cut to the real size, 16 bytes for MD5 and 20 for
  // SHA-1.
  std::string hash(EVP_MAX_MD_SIZE, '\0');
  unsigned int size = 0;
  if (EVP_Digest(content.data(), content.size(), BytesOf(hash), &size, way, nullptr) != 1)
    throw std::runtime_error("the digest does not work");
  hash.resize(size);
  return hash;
}

}  // namespace

Cipher::Cipher(std::string key, std::string_view iv)
    : key(std::move(key)), iv(FromBase64(iv).value_or("")) {
  // A start block that is not valid Base64 has become empty and fails here too. The parameters
  // hide the members, and the key parameter has been moved from, hence this->.
  if (this->key.size() != 32 || this->iv.size() != kBlock)
    throw std::invalid_argument("the cipher needs a key of 32 bytes and a start block of 16");
}

std::string Cipher::Encrypt(std::string_view text) const {
  std::string bytes(text);
  // Rounds up to whole blocks: 20 bytes become 32, while 16 stay 16 and an empty text stays empty.
  bytes.resize((text.size() + kBlock - 1) / kBlock * kBlock);
  if (!bytes.empty()) Run(bytes, key, iv, true);
  return ToBase64(bytes);
}

std::optional<std::string> Cipher::Decrypt(std::string_view code) const {
  auto bytes = FromBase64(code);
  if (!bytes || bytes->size() % kBlock != 0) return {};
  if (!bytes->empty()) Run(*bytes, key, iv, false);
  // If nothing but zeros is left, npos + 1 wraps to 0 and the text becomes empty.
  bytes->resize(bytes->find_last_not_of('\0') + 1);
  return bytes;
}

std::string Digest(std::string_view text) {
  std::string hex;
  // Read as unsigned, since a negative char would give a negative index into the digits.
  for (const unsigned char byte : Hashed(text, EVP_md5())) {
    hex += "0123456789abcdef"[byte >> 4];
    hex += "0123456789abcdef"[byte & 15];
  }
  return hex;
}

std::string FileHash(std::string_view content) { return ToBase64(Hashed(content, EVP_sha1())); }
std::string FileHash(std::span<const std::uint8_t> content) {
  return FileHash({reinterpret_cast<const char*>(content.data()), content.size()});
}

}  // namespace skip
