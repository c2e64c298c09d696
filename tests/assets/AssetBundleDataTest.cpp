/*
 * Checks the table of asset bundles from writing to use: finding bundles by name, refusing damaged
 * tables, verifying and removing stored files, gathering what must be downloaded, and hiding
 * stored bytes. TableOf writes a small table from names and their dependencies, and Store puts a
 * file on the disk that fits its entry. Tests that touch the disk make a StorageFolder first.
 * NameOf turns an entry back into its full name, by which results are compared.
 */
#include <gtest/gtest.h>

#include "StorageFolder.h"
#include "assets/files/AssetBundleData.h"
#include "assets/files/AssetBundleDataWriter.h"
#include "assets/files/AssetBundleFiles.h"
#include "assets/files/AssetBundleUtility.h"
#include "core/text/Hash.h"

namespace {

using File = AssetBundleData::File;
using Names = std::vector<std::string>;

constexpr const char* background = "xor/one/background/bg_000000012";
constexpr const char* voice = "xor/dir/voice/chara_1";
constexpr const char* story = "off/dir/voice_story/story_1";
constexpr const char* font = "not/all/font";

// Each bundle's file holds its name.
std::vector<uint32_t> TableOf(const std::map<std::string, Names>& bundles, int build = 1) {
  AssetBundleDataWriter writer;
  for (const auto& [name, dependencies] : bundles) {
    // Size and content hash are those of the name, which is also what Store writes, so Verify
    // accepts such a file. The build goes into the bundle's own hash: with another build the same
    // name counts as a changed bundle.
    writer.Add({name, {build, 2, 3, 4}, Hash::FromBytes(name), static_cast<int>(name.size()), dependencies});
  }
  return writer.Write();
}

std::string NameOf(const File& file) {
  AsciiString name;
  file.GetAssetBundleName(name);
  return name.ToString();
}

Names NamesIn(const AssetBundleFiles& files) {
  Names names;
  for (auto each = files.iterator(); each.Next();) names.push_back(NameOf(each.file));
  // Sorted, so that the tests don't depend on the order of gathering.
  std::ranges::sort(names);
  return names;
}

void Store(const File& file) {
  engine::WriteFile(file.localStorageFilePath(), NameOf(file), {.durable = false});
}

TEST(AssetBundleData, FindsEachBundleByItsFullName) {
  const AssetBundleData table(TableOf({{background, {font, voice}}, {voice, {font}}, {story, {}}, {font, {}}}));
  ASSERT_TRUE(table.isValid());
  EXPECT_EQ(table.count(), 4);
  for (const char* name : {background, voice, story, font}) EXPECT_EQ(NameOf(table.Get(AsciiString(name))), name);
  // Near misses: another number at the end, another first part before a known rest, and a mere
  // beginning of a name.
  for (const char* name : {"", "xor/one/background/bg_000000013", "xor/all/font", "xor/dir/voice"}) {
    EXPECT_FALSE(table.Get(AsciiString(name)).isValid()) << name;
  }

  const File file = table.Get(AsciiString(background));
  EXPECT_EQ(file.size(), 31);
  EXPECT_EQ(file.assetBundleHash(), (Int4{1, 2, 3, 4}));
  ASSERT_EQ(file.dependencyCount(), 2);
  EXPECT_EQ(NameOf(file.GetDependency(0)), font);
  EXPECT_EQ(NameOf(file.GetDependency(1)), voice);
  // An index past the last dependency gives an invalid file, as a failed search does.
  EXPECT_FALSE(file.GetDependency(2).isValid());

  Names walked;
  for (File each = table.begin(); each.isValid(); each = each.next()) walked.push_back(NameOf(each));
  EXPECT_EQ(walked, (Names{font, story, voice, background}));
}

TEST(AssetBundleData, NameHashCountsTheOldEndOfTheName) {
  AsciiString name(background);
  AssetBundleData::ToShortAssetBundleName(name);
  EXPECT_EQ(name.ToString(), "XObackground/bg_000000012");
  const std::string_view all(reinterpret_cast<const char*>(name.buffer.data()), name.buffer.size());
  // "xor/one/" shrinks to "XO", so the name gets six letters shorter, from 31 to 25. The buffer
  // isn't cleared behind it: the last six old letters, "000012", stay there, followed by zeros up
  // to 64 bytes. Clearing them would change what a hash over the buffer gives.
  EXPECT_EQ(all, "XObackground/bg_000000012000012" + std::string(33, '\0'));
}

// The hash joins groups of four letters in whatever order: these two names share it.
TEST(AssetBundleData, TellsApartNamesWithOneHash) {
  const AsciiString first("xor/one/abcdefghijxxxxxxxx"), second("xor/one/abghijcdefxxxxxxxx");
  // Shortened, the names read XOab cdef ghij and XOab ghij cdef before the same rest: two groups
  // have changed places. If their hashes differed, the searches below would prove nothing.
  ASSERT_EQ(AssetBundleData::NameHash(first), AssetBundleData::NameHash(second));
  const AssetBundleData table(TableOf({{first.ToString(), {}}, {second.ToString(), {}}, {font, {}}}));
  EXPECT_EQ(NameOf(table.Get(first)), first.ToString());
  EXPECT_EQ(NameOf(table.Get(second)), second.ToString());
}

TEST(AssetBundleData, RefusesDamagedTables) {
  const std::vector<uint32_t> sound = TableOf({{background, {font}}, {font, {}}});
  ASSERT_TRUE(AssetBundleData(sound).isValid());
  std::vector<uint32_t> words = sound;
  // One flipped bit, with the hash in word 0 left as it was, must be noticed.
  words[5] ^= 1u << 31;
  EXPECT_FALSE(AssetBundleData(words).isValid());

  // With a hash that fits: whatever stands in a word, nothing outside the table is read.
  for (size_t i = 0; i < sound.size(); i++) {
    // Zero, the largest signed number, all bits, the first index behind the table, one too many,
    // and a changed low byte.
    for (uint32_t value : {0u, 0x7FFFFFFFu, 0xFFFFFFFFu, uint32_t(sound.size()), sound[i] + 1, sound[i] ^ 0xFF}) {
      words = sound;
      words[i] = value;
      // The hash must be renewed after the change, or the table would be refused before its
      // contents are looked at.
      words[0] = AssetBundleData::DataHash(words);
      const AssetBundleData table(words);
      for (File file = table.begin(); file.isValid(); file = file.next()) NameOf(file.GetDependency(0));
      table.Get(AsciiString(background));
    }
    words = sound;
    words.resize(i);
    // A table cut to nothing has no word to hold a hash.
    if (i > 0) words[0] = AssetBundleData::DataHash(words);
    EXPECT_FALSE(AssetBundleData(words).isValid()) << i;
  }
  for (const Names& needs : {Names{background}, Names{font}}) { // itself, or one that needs it
    // The second round closes a ring of three: background needs font, font needs voice, and voice
    // needs background. Following such needs would never end.
    EXPECT_FALSE(AssetBundleData(TableOf({{background, needs}, {font, {voice}}, {voice, {background}}})).isValid());
  }
  const AssetBundleData empty(TableOf({}));
  // An empty table is valid and just finds nothing, and a table made without data can be asked as
  // well.
  EXPECT_TRUE(empty.isValid());
  EXPECT_FALSE(empty.begin().isValid());
  EXPECT_FALSE(empty.Get(AsciiString(font)).isValid());
  EXPECT_FALSE(AssetBundleData().Get(AsciiString(font)).isValid());
}

TEST(AssetBundleData, ChecksAndRemovesStoredFiles) {
  StorageFolder storage;
  const AssetBundleData table(TableOf({{voice, {}}, {story, {}}, {font, {}}}));
  const File file = table.Get(AsciiString(voice));
  EXPECT_EQ(file.Verify(), 0);
  Store(file);
  EXPECT_TRUE(file.isDownloaded());
  EXPECT_EQ(file.Verify(), 1);
  // Verify tells 0 for a file that isn't stored, 1 for a sound one, -1 here where another name is
  // expected, and -2 for an invalid entry.
  EXPECT_EQ(file.Verify("", "xor/dir/voice/chara_2"), -1);
  EXPECT_EQ(File().Verify(), -2);

  Store(table.Get(AsciiString(story)));
  EXPECT_EQ(table.RemoveAllCategoryFiles(AsciiString()), 0);
  // The category ends at a whole part of the name: "voice_story" begins with the same letters, but
  // its file stays.
  EXPECT_EQ(table.RemoveAllCategoryFiles(AsciiString("xor/dir/voice")), 1);
  EXPECT_FALSE(file.isDownloaded());
  EXPECT_TRUE(table.Get(AsciiString(story)).isDownloaded());
  table.Get(AsciiString(story)).Remove();
  EXPECT_FALSE(table.Get(AsciiString(story)).isDownloaded());
}

TEST(AssetBundleFiles, GathersWhatIsToBeFetched) {
  StorageFolder storage;
  const AssetBundleData main(TableOf({{background, {font, voice}}, {voice, {font}}, {font, {}}, {story, {}}}));
  // The second table tells which bundles are there already: font has the same build in it and
  // needn't be fetched, while the older build makes it count as changed.
  const AssetBundleData sameBuild(TableOf({{font, {}}}));
  const AssetBundleData olderBuild(TableOf({{font, {}}, {"not/all/gone", {}}}, 0));

  AssetBundleFiles files(main, sameBuild);
  files.Add(background, AssetBundleFiles::Whatever());
  files.Add(background, {false, false, true}); // is there already: its needs are not looked at
  files.Add("not/all/gone", AssetBundleFiles::Whatever());
  EXPECT_EQ(NamesIn(files), Names{background});

  files.Initialize(main, sameBuild);
  files.Add(background, {.exclude_downlodead = false});
  // Voice comes along because background needs it, and font is left out, being in the second
  // table. The total is 21 + 31 = 52 bytes.
  EXPECT_EQ(NamesIn(files), (Names{voice, background}));
  EXPECT_EQ(files.totalSize(), std::string(voice).size() + std::string(background).size());
  const AssetBundleFiles copy = files;
  files.Add(story);
  // A copy shares its list with the original, so the story added to one is counted in the other.
  EXPECT_EQ(copy.count(), 3);

  Store(main.Get(AsciiString(voice)));
  files.Initialize(main, sameBuild);
  files.AddNeedDownloadAll(true);
  EXPECT_EQ(NamesIn(files), (Names{story, background}));

  files.Initialize(main, sameBuild);
  files.AddNeedDownloadInternal();
  EXPECT_EQ(files.count(), 0);
  files.Initialize(main, olderBuild);
  files.AddNeedDownloadInternal();
  // "gone" is only in the older table and no longer in the main one, so it isn't fetched.
  EXPECT_EQ(NamesIn(files), Names{font});
}

TEST(AssetBundleUtility, ProtectsStoredFiles) {
  const AsciiString name = AssetBundleUtility::GetStoredFileName(AsciiString(background), {1, -1, 0, 255});
  EXPECT_EQ(name.length, 59);
  // The name ends in the four numbers of the hash, each as eight hex digits, so -1 reads ffffffff.
  EXPECT_TRUE(name.ToString().ends_with("00000001ffffffff00000000000000ff")) << name.ToString();

  std::string bytes = "0123456789";
  AssetBundleUtility::Encrypt(bytes, 0x04030201);
  EXPECT_EQ(bytes[0], '0' ^ 1);
  // Bytes 0 and 9 meet the first and second byte of the key, the lowest first, but byte 7 meets
  // the complement of the fourth.
  EXPECT_EQ(bytes[7], char('7' ^ ~4));
  EXPECT_EQ(bytes[9], '9' ^ 2);
  AssetBundleUtility::Decrypt(bytes, 0x04030201);
  EXPECT_EQ(bytes, "0123456789");
  AssetBundleUtility::Encrypt(bytes, -1);
  // A plain complement of -1 would be 0 and leave this byte readable; it must be changed all the
  // same.
  EXPECT_EQ(bytes[5], char(~'5'));

  const std::string hidden = AssetBundleUtility::Protect("bundle", AssetEncrypt::off, name);
  // The offset follows from the stored name alone, so loading needs no other record of how much
  // filling stands before the bundle.
  const int offset = AssetBundleUtility::GetLoadAssetBundleOffset(name);
  EXPECT_TRUE(offset >= 129 && offset <= 1021) << offset;
  EXPECT_EQ(hidden.substr(offset), "bundle");
}

} // namespace
