/*
 * Encrypts texts with AES-256-GCM under a key from the device's own file and packs the result as
 * marked Base64. protect joins nonce, tag and hidden text in this order, and unprotect cuts them
 * apart by the same sizes, so the layout may only change in both. Each call uses a Cipher of its
 * own.
 */
#include "engine/protect.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/vital_files.h"

namespace {
constexpr std::string_view mark = "protected:";
constexpr size_t keySize = 32, nonceSize = 12, tagSize = 16;

unsigned char* bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
std::string randomBytes(size_t count) {
  std::string out(count, '\0');
  RAND_bytes(bytes(out), static_cast<int>(count));
  return out;
}

// Desktops have no credential store that is always there: the key lies in a file of its own, for its owner only.
std::string deviceKey() {
  // Read or made once in a run: every later call gets the same key, even while the file still
  // waits to be written.
  static std::string key = [] {
    const std::string path = writableFolder() + "device.key";
    if (auto saved = readIfThere(path)) {
      if (saved->size() == keySize) return *saved;
      setAside(path);  // saved logins hang on it
    }
    std::string fresh = randomBytes(keySize);
    // What is protected with it is worth nothing without it. When the disk is full, both wait for it, in this order.
    if (!writeFile(path, fresh)) writeLater(path, fresh);
    return fresh;
  }();
  return key;
}

// For one text only: run, then finish. The tag is fetched after finish when encrypting, but must
// be set before it when decrypting.
struct Cipher {
  Cipher(std::string nonce, bool encrypts) {
    std::string key = deviceKey();
    EVP_CipherInit_ex(context, EVP_aes_256_gcm(), nullptr, bytes(key), bytes(nonce), encrypts);
  }
  ~Cipher() { EVP_CIPHER_CTX_free(context); }
  std::string run(std::string text) {
    int count = 0;
    // GCM gives as many bytes as it takes, so the text is overwritten in place.
    EVP_CipherUpdate(context, bytes(text), &count, bytes(text), static_cast<int>(text.size()));
    return text;
  }
  bool finish() {
    unsigned char none[16];
    int count = 0;
    return EVP_CipherFinal_ex(context, none, &count) == 1;
  }
  EVP_CIPHER_CTX* const context = EVP_CIPHER_CTX_new();
};
}  // namespace

bool isProtected(std::string_view stored) { return stored.starts_with(mark); }

std::string protect(std::string_view secret) {
  if (secret.empty()) return {};
  // A new one each time: GCM must not use a nonce twice under one key.
  const std::string nonce = randomBytes(nonceSize);
  Cipher cipher(nonce, true);
  const std::string hidden = cipher.run(std::string(secret));
  cipher.finish();
  std::string tag(tagSize, '\0');
  EVP_CIPHER_CTX_ctrl(cipher.context, EVP_CTRL_GCM_GET_TAG, tagSize, tag.data());
  return std::string(mark) + encodeBase64(nonce + tag + hidden);
}

std::string unprotect(std::string_view stored) {
  if (!isProtected(stored)) return std::string(stored);
  const std::string whole = decodeBase64(stored.substr(mark.size()));
  // Also keeps the cuts below within the text: 12 + 16 = 28 bytes come before the hidden part.
  if (whole.size() < nonceSize + tagSize) return {};
  Cipher cipher(whole.substr(0, nonceSize), false);
  std::string secret = cipher.run(whole.substr(nonceSize + tagSize)), tag = whole.substr(nonceSize, tagSize);
  EVP_CIPHER_CTX_ctrl(cipher.context, EVP_CTRL_GCM_SET_TAG, tagSize, tag.data());
  // The text is already decrypted here, but counts only once the tag has proved right.
  if (cipher.finish()) return secret;
  warn("a protected value cannot be read");
  return {};
}
