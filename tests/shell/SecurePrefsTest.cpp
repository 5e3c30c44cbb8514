/*
 * Checks that saved values are enciphered, kept under a digest of their name and read back, even
 * after damage, a crash or a change of key. The cipher is tried alone first; the other tests go
 * through SecurePrefs, which needs the engine of a running TestGame. A value set after the last
 * finished frame is lost in a crash.
 */
#include <gmock/gmock.h>

#include "shell/GameSettings.h"
#include "shell/TestGame.h"
#include "shell/prefs/Cipher.h"
#include "shell/prefs/SecurePrefs.h"

namespace skip {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// Sixteen bytes give 24 characters and seventeen give 44, so a full block gets no extra one behind
// it.
TEST(CipherTest, FillsWholeBlocksAndReadsThemBack) {
  const Cipher cipher(kFirstCipherKey, kFirstCipherIv);
  const struct {
    std::string text;
    std::size_t codeLength;
  } cases[] = {
      {"", 0}, {"7", 24}, {"sixteen bytes ..", 24}, {"seventeen bytes .", 44}, {"Süß 石", 24}};
  for (const auto& [text, codeLength] : cases) {
    const std::string code = cipher.Encrypt(text);
    EXPECT_EQ(code.size(), codeLength) << text;
    EXPECT_EQ(cipher.Decrypt(code), text);
  }
  // The last block is filled up with zeros, so zeros that end a text are lost.
  EXPECT_EQ(cipher.Decrypt(cipher.Encrypt(std::string("tail\0\0", 6))), "tail");
  for (const char* damaged : {"????", "abc", "c2hvcnQ="}) EXPECT_FALSE(cipher.Decrypt(damaged));
}

TEST(SecurePrefsTest, ReadsWhatAnotherKindHasWritten) {
  TestGame game;
  EXPECT_EQ(SecurePrefs::GetInt("gems", 5), 5);
  EXPECT_FALSE(SecurePrefs::HasKey("gems"));
  SecurePrefs::SetFloat("gems", 7);
  EXPECT_EQ(SecurePrefs::GetInt("gems", 5), 7);
  SecurePrefs::SetFloat("gems", 0.1f);
  EXPECT_EQ(SecurePrefs::GetString("gems", ""), "0.1");
  // 0.1 is there but is no whole number, which reads as 0 and not as the default 5.
  EXPECT_EQ(SecurePrefs::GetInt("gems", 5), 0);
  SecurePrefs::SetString("gems", "");
  EXPECT_EQ(SecurePrefs::GetString("gems", "none"), "");
  EXPECT_TRUE(SecurePrefs::HasKey("gems"));
}

TEST(SecurePrefsTest, OutlivesACrashAndShowsNothingReadable) {
  TestGame game;
  SecurePrefs::SetString("PlayerName", "Marguerite");
  game.Frame();
  SecurePrefs::SetString("PlayerName", "Somebody");  // the frame never ends
  // Kill copies the folder before it ends the engine, so what that end still writes does not
  // count.
  game.Kill();
  EXPECT_EQ(SecurePrefs::GetString("PlayerName", ""), "Marguerite");
  for (const std::string& name : engine().files->List("")) {
    const std::string content = engine().files->ReadText(name).value_or("");
    EXPECT_THAT(content, Not(HasSubstr("PlayerName"))) << name;
    EXPECT_THAT(content, Not(HasSubstr("Marguerite"))) << name;
  }
}

TEST(SecurePrefsTest, ADamagedEntryReadsAsItsDefaultUntilTheNextWrite) {
  TestGame game;
  engine().preferences->Set(Digest("level"), std::string_view("not what the game has written"));
  // Two different defaults show that the first was not stored, and both reads together leave one
  // error.
  EXPECT_EQ(SecurePrefs::GetInt("level", 3), 3);
  EXPECT_EQ(SecurePrefs::GetInt("level", 4), 4);
  EXPECT_THAT(game.errors, ElementsAre(HasSubstr("level")));
  SecurePrefs::SetInt("level", 9);
  EXPECT_EQ(SecurePrefs::GetInt("level", 3), 9);
}

TEST(SecurePrefsTest, TakesKeyAndStartBlockFromTheSettings) {
  TestGame game;
  engine().files->Write("settings.json", R"({"cipherKey": "0123456789abcdef0123456789abcdef"})");
  SecurePrefs::SetInt("level", 3);
  const Cipher own("0123456789abcdef0123456789abcdef", kFirstCipherIv);
  EXPECT_EQ(engine().preferences->GetText(Digest("level")), own.Encrypt("3"));

  // A key that is none must not keep the game from starting.
  engine().files->Write("settings.json", R"({"cipherKey": "short"})");
  game.Restart();
  // Written before it is read, since the 3 in the store was enciphered with the other key.
  SecurePrefs::SetInt("level", 4);
  EXPECT_EQ(SecurePrefs::GetInt("level", 0), 4);
  EXPECT_EQ(game.errors.size(), 1u);
}

}  // namespace
}  // namespace skip
