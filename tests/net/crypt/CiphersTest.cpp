/*
 * Checks the ciphers at several levels: Rijndael blocks against OpenSSL and a known result, the
 * padded AES functions on top, the payload ciphers that notice changed bytes, and the secrets kept
 * in files. Tests that touch files build an OwnFolder first, which redirects the client's files to
 * a temporary folder for as long as it lives.
 */
#include <filesystem>

#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <sys/stat.h>

#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "net/crypt/AES.h"
#include "net/crypt/DeviceSecret.h"
#include "net/crypt/HttpAESCrypt.h"
#include "net/crypt/MsgPackAESCrypt.h"
#include "net/crypt/Rijndael.h"
#include "tests/LogCapture.h"

namespace {

// Takes two digits for each byte, so the text needs an even length.
std::string FromHex(std::string_view hex) {
  std::string bytes;
  for (size_t i = 0; i < hex.size(); i += 2) bytes += char(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
  return bytes;
}

// Makes repeatable bytes that wrap at 256: a step of 3 gives 11, 14, 17 and so on. Different steps
// keep key, iv and text apart.
std::string Numbered(size_t length, int step) {
  std::string bytes(length, '\0');
  for (size_t i = 0; i < length; i++) bytes[i] = char(i * step + 11);
  return bytes;
}

// Padding is off, so bytes must be whole blocks. The update then writes all of the result, and no
// final call is needed.
std::string LibraryAes(const EVP_CIPHER* cipher, const std::string& key, const std::string& iv, std::string bytes) {
  std::string result(bytes.size(), '\0');
  auto* to = reinterpret_cast<unsigned char*>(result.data());
  auto from = [](const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); };
  EVP_CIPHER_CTX* context = EVP_CIPHER_CTX_new();
  int length = 0;
  EVP_EncryptInit_ex(context, cipher, nullptr, from(key), from(iv));
  EVP_CIPHER_CTX_set_padding(context, 0);
  EVP_EncryptUpdate(context, to, &length, from(bytes), int(bytes.size()));
  EVP_CIPHER_CTX_free(context);
  return result;
}

// The client's files in a folder that ends with the test.
struct OwnFolder {
  OwnFolder() {
    // A run that broke off may have left its secrets here, and tests would read those instead of
    // making new ones. path already has its value, as member initialisers run before this body.
    std::filesystem::remove_all(path);
    engine::KeepFilesBelow(path);
  }
  ~OwnFolder() {
    engine::KeepFilesBelow("");
    std::filesystem::remove_all(path);
  }
  std::string path = testing::TempDir() + "ciphers";
};

} // namespace

TEST(Rijndael, AgreesWithTheLibraryAtBlocksOf128Bits) {
  const std::string text = Numbered(160, 7);
  const std::string iv = Numbered(16, 3);
  const std::pair<size_t, const EVP_CIPHER*> cases[] = {
      {16, EVP_aes_128_cbc()}, {24, EVP_aes_192_cbc()}, {32, EVP_aes_256_cbc()}};
  for (auto [keySize, library] : cases) {
    const std::string key = Numbered(keySize, 5);
    // 16 is the block size in bytes, the only one that AES in the library has. The 160 bytes of
    // text are ten blocks, so the chaining is compared as well.
    const Rijndael cipher(key, 16);
    EXPECT_EQ(cipher.Encrypt(text, iv), LibraryAes(library, key, iv, text)) << keySize;
    EXPECT_EQ(cipher.Decrypt(cipher.Encrypt(text, iv), iv), text) << keySize;
  }
}

TEST(Rijndael, KnowsBlocksOf256Bits) {
  const std::string key = FromHex("2b7e151628aed2a6abf7158809cf4f3c762e7160f38b4da56a784d9045190cfe");
  const std::string text = FromHex("3243f6a8885a308d313198a2e03707344a4093822299f31d0082efa98ec4e6c8");
  const Rijndael cipher(key, 32);
  EXPECT_EQ(cipher.Encrypt(text, std::string(32, '\0')),
            FromHex("a49406115dfb30a40418aafa4869b7c6a886ff31602a7dd19c889dc64f7e4e7a"));

  const std::string longer = Numbered(96, 13);
  // 96 bytes make three blocks of 32. The earlier text serves as iv because it has the length of
  // one block.
  EXPECT_EQ(cipher.Decrypt(cipher.Encrypt(longer, text), text), longer);
  EXPECT_THROW(cipher.Encrypt("no block", text), std::invalid_argument);
  EXPECT_THROW(Rijndael("short key", 32), std::invalid_argument);
}

TEST(AES, PadsAndRefusesWhatAnotherKeyEnciphered) {
  const std::string key(32, 'k');
  const std::string iv(32, 'i');
  for (size_t length : {0, 1, 31, 32, 33, 64}) {
    const std::string text = Numbered(length, 3);
    const std::string enciphered = AES::EncryptRJ256(text, key, iv);
    // Padding adds 1 to 32 bytes: 31 bytes become 32, but 32 become 64, since a full block still
    // gets padding.
    EXPECT_EQ(enciphered.size(), length / 32 * 32 + 32);
    EXPECT_EQ(AES::DecryptRJ256(enciphered, key, iv), text);
    // Not compared with nullopt: a wrong key can by chance leave an ending that looks like
    // padding, and then other text comes back.
    EXPECT_NE(AES::DecryptRJ256(enciphered, std::string(32, 'x'), iv), text);
  }
  EXPECT_EQ(AES::DecryptRJ256("", key, iv), std::nullopt);
  EXPECT_EQ(AES::DecryptRJ256("damaged", key, iv), std::nullopt);
}

TEST(AES, HasAKeyOfThisInstallation) {
  OwnFolder folder;
  const std::string enciphered = AES::EncryptRJ256("text");
  EXPECT_EQ(AES::DecryptRJ256(enciphered), "text");
  EXPECT_TRUE(engine::FileExists(engine::DataFolder() + "/secrets/aes_key"));
}

TEST(AES, ScramblesFromAnOffsetOn) {
  std::vector<uint8_t> data(50);
  for (size_t i = 0; i < data.size(); i++) data[i] = uint8_t(i * 31);
  const std::vector<uint8_t> before = data;
  // The offset is the end of the data, so there is nothing to change, and that counts as success.
  EXPECT_TRUE(AES::Encode(data, data.size(), 2));
  EXPECT_EQ(data, before);
  EXPECT_TRUE(AES::Encode(data, 4, 1000));
  // The bytes before the offset stay as they were; the change starts at data[4].
  EXPECT_TRUE(std::equal(data.begin(), data.begin() + 4, before.begin()));
  EXPECT_NE(data[4], before[4]);
  EXPECT_TRUE(AES::Decode(data, 4, 1000));
  EXPECT_EQ(data, before);
  EXPECT_FALSE(AES::Encode({}, 0, 0));
}

TEST(PayloadCipher, OpensOnlyWhatTheSameKeyClosed) {
  MsgPackAESCrypt client("room key");
  MsgPackAESCrypt server("room key");
  MsgPackAESCrypt stranger("other key");
  std::string closed;
  std::string again;
  std::string opened;
  for (const std::string& text : {std::string(), std::string("x"), Numbered(5000, 3)}) {
    ASSERT_TRUE(client.EncryptBytes(text, closed));
    EXPECT_EQ(closed.size(), text.size() + 28);
    ASSERT_TRUE(client.EncryptBytes(text, again));
    EXPECT_NE(closed, again) << "the same text must not be recognisable";
    ASSERT_TRUE(server.DecryptBytes(closed, opened));
    EXPECT_EQ(opened, text);
    EXPECT_FALSE(stranger.DecryptBytes(closed, opened));
    // Flips one bit in the middle. Even the empty text has a middle, at 14 of its 28 bytes.
    closed[closed.size() / 2] ^= 1;
    EXPECT_FALSE(server.DecryptBytes(closed, opened));
    // A failure must leave nothing behind in the cipher that spoils the next message.
    EXPECT_TRUE(server.DecryptBytes(again, opened)) << "after a damaged one";
  }
  EXPECT_FALSE(server.DecryptBytes("short", opened));
}

TEST(PayloadCipher, KeysAreTheLowBytesOfTheirCharacters) {
  HttpAESCrypt cipher("\u0141\u0142"); // 0x141 and 0x142: "AB"
  EXPECT_EQ(HttpAESCrypt("AB").DecryptBytesToString(*cipher.EncryptStringToBytes("text")), "text");
  EXPECT_EQ(cipher.EncryptStringToBytes(""), std::nullopt);
  EXPECT_EQ(cipher.DecryptBytesToString("damaged"), std::nullopt);

  cipher.SetKey("");
  EXPECT_FALSE(cipher.enabled());
  EXPECT_EQ(cipher.EncryptStringToBytes("text"), std::nullopt);
}

TEST(DeviceSecret, IsMadeOnceForItsUserAlone) {
  OwnFolder folder;
  const std::string secret = DeviceSecret("salt", 12);
  EXPECT_EQ(secret.size(), 12u);
  // The second call has to find the file of the first; a fresh random value would differ.
  EXPECT_EQ(DeviceSecret("salt", 12), secret);
  EXPECT_NE(DeviceSecret("other", 12), secret);

  struct stat file;
  const std::string path = engine::DataFolder() + "/secrets/salt";
  ASSERT_EQ(stat(path.c_str(), &file), 0);
  // The mask removes the file type. 0600 lets the owner read and write and nobody else.
  EXPECT_EQ(file.st_mode & 0777, 0600u);

  // The value has the 12 characters asked for below. The line end, which editors like to add,
  // doesn't count.
  ASSERT_TRUE(engine::WriteFile(path, "chosen value\n"));
  EXPECT_EQ(DeviceSecret("salt", 12), "chosen value");

  // Of another length: reported and left for its user to mend.
  engine::LogCapture log;
  SecretState state;
  // The file holds 12 characters and 32 are wanted. The caller still gets a secret of the right
  // length, and the state tells that it isn't the one in the file.
  EXPECT_EQ(DeviceSecret("salt", 32, &state).size(), 32u);
  EXPECT_EQ(state, SecretState::Unreadable);
  EXPECT_TRUE(log.Has("can't be used"));
  // The report may not give away the secret itself.
  EXPECT_FALSE(log.Has("chosen"));
  // Overwriting the file would destroy a value that its user chose.
  EXPECT_EQ(engine::ReadFile(path), "chosen value\n");
}
