/*
 * Turns bytes into MD5 digits, Base64 and percent signs, and the last two back again. OpenSSL does
 * the digest and Base64; for the latter it writes into strings sized beforehand, which are then
 * cut to the length it reports. The percent forms are worked out here, byte by byte.
 */
#include "engine/encoding.h"

#include <openssl/evp.h>

#include <charconv>

#include "engine/strings.h"

namespace {
constexpr char hexDigits[] = "0123456789abcdef";
constexpr char upperHexDigits[] = "0123456789ABCDEF";
const unsigned char* bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

bool isUnreserved(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || isDigit(c) || c == '.' || c == '-' || c == '_' || c == '~';
}
}  // namespace

std::string getMd5(std::string_view text) {
  // Looking the algorithm up takes longer than digesting a message.
  static EVP_MD* const md5 = EVP_MD_fetch(nullptr, "MD5", nullptr);
  // One context serves every call and each starts it afresh, so two calls must not overlap.
  static EVP_MD_CTX* const context = EVP_MD_CTX_new();
  unsigned char digest[16];
  EVP_DigestInit_ex2(context, md5, nullptr);
  EVP_DigestUpdate(context, text.data(), text.size());
  EVP_DigestFinal_ex(context, digest, nullptr);
  std::string out(32, ' ');
  for (size_t i = 0; i < 16; ++i) {
    out[2 * i] = hexDigits[digest[i] >> 4];
    out[2 * i + 1] = hexDigits[digest[i] & 15];
  }
  return out;
}

std::string encodeBase64(std::string_view text) {
  // For 4 bytes this is (4 + 2) / 3 * 4 + 1 = 9: two groups of four characters and the zero.
  std::string out((text.size() + 2) / 3 * 4 + 1, '\0');  // one more for the closing zero that is written
  out.resize(static_cast<size_t>(
      EVP_EncodeBlock(reinterpret_cast<unsigned char*>(out.data()), bytes(text), static_cast<int>(text.size()))));
  return out;
}

std::string decodeBase64(std::string_view text) {
  std::string out(text.size() / 4 * 3 + 3, '\0');
  const int size =
      EVP_DecodeBlock(reinterpret_cast<unsigned char*>(out.data()), bytes(text), static_cast<int>(text.size()));
  if (size < 0) return {};
  // The padding was decoded too.
  const size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
  // "TQ==" decodes to 3 bytes, of which 2 are padding: 1 is left, "M".
  out.resize(static_cast<size_t>(size) - padding);
  return out;
}

std::string urlencode(std::string_view text) {
  std::string out;
  out.reserve(text.size());
  for (const char c : text) {
    // Unsigned, so that the shift of a byte above 127 gives an index from 8 to 15, not a negative
    // one.
    const auto byte = static_cast<unsigned char>(c);
    if (isUnreserved(c))
      out += c;
    else
      ((out += '%') += upperHexDigits[byte >> 4]) += upperHexDigits[byte & 15];
  }
  return out;
}

std::string urldecode(std::string_view text) {
  std::string out;
  out.reserve(text.size());
  for (size_t i = 0; i < text.size(); ++i) {
    unsigned char byte{};
    const char* const digits = text.data() + i + 1;
    // Both digits must be there and be read: "%41" becomes "A", while "%4g" and a "%4" at the end
    // stay as they are.
    if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
      out += static_cast<char>(byte);
      i += 2;
    } else {
      out += text[i];
    }
  }
  return out;
}
