#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace skip {

// AES-256 in CBC mode over texts that hold no zero byte at their end: they are
// filled up with zeros, which Decrypt takes off again.
class Cipher {
 public:
  // A key of 32 bytes and a start block of 16 bytes in Base64; fails with others.
  Cipher(std::string key, std::string_view iv);

  std::string Encrypt(std::string_view text) const;                 // in Base64
  std::optional<std::string> Decrypt(std::string_view code) const;  // none: it is damaged

 private:
  std::string key, iv;
};

// MD5 in hexadecimal digits.
std::string Digest(std::string_view text);
// SHA-1 in Base64, by which files are told apart.
std::string FileHash(std::string_view content);
std::string FileHash(std::span<const std::uint8_t> content);

}  // namespace skip
