/*
 * Feeds UnpackZip archives that MakeZip builds and then reads back the folder they were unpacked
 * into. The fixture deletes that folder before and after a test, so nothing left by an earlier run
 * can pass for a result. The captured log tells why an archive was refused.
 */
#include "ZipMaker.h"
#include "engine/files/ZipArchive.h"
#include "tests/LogCapture.h"

using namespace engine;

namespace {

struct ZipArchiveTest : testing::Test {
  ZipArchiveTest() { DeleteFolder(folder); }
  ~ZipArchiveTest() override { DeleteFolder(folder); }

  const std::string folder = testing::TempDir() + "zip_test";
  const std::string inside = folder + "/inside";
  LogCapture log;
};

} // namespace

TEST_F(ZipArchiveTest, UnpacksOverWhatIsThere) {
  WriteFile(inside + "/a.txt", "old");
  WriteFile(inside + "/kept.txt", "kept");
  const std::string large(200'000, 'x');
  // The two dots in d..txt are part of a name and not a step up, so this path has to pass.
  EXPECT_TRUE(UnpackZip(MakeZip({{"a.txt", "new"}, {"b/c/d..txt", large}, {"empty", ""}}), inside));
  EXPECT_EQ(ReadFile(inside + "/a.txt"), "new");
  EXPECT_EQ(ReadFile(inside + "/b/c/d..txt"), large);
  EXPECT_EQ(ReadFile(inside + "/empty"), "");
  EXPECT_EQ(ReadFile(inside + "/kept.txt"), "kept");
  EXPECT_EQ(log.entries, "");
}

TEST_F(ZipArchiveTest, RefusesWhatLeadsOutOrIsTooMuch) {
  const std::string good = MakeZip({{"a.txt", "text"}});
  // MakeZip takes a map, which sorts by name, so a.txt comes before the names with b or l. Writing
  // files while still checking would leave it behind.
  const std::pair<std::string, const char*> cases[] = {
      {MakeZip({{"a.txt", ""}, {"b/../../out.txt", "x"}}), "b/../../out.txt leads out of the folder"},
      {MakeZip({{"a.txt", ""}, {"/tmp/out.txt", "x"}}), "/tmp/out.txt leads out of the folder"},
      {MakeZip({{"a.txt", ""}, {"b\\..\\..\\out.txt", "x"}}), "leads out of the folder"},
      {MakeZip({{"a.txt", ""}, {"link@", "/tmp"}}), "link leads out of the folder"},
      {MakeZip({{"a.txt", ""}, {"b.txt", std::string(101, 'x')}}), "it holds too much"},
      {good.substr(0, good.size() / 2), "it is no zip archive"},
      {"", "it is no zip archive"},
  };
  for (const auto& [archive, problem] : cases) {
    log.entries.clear();
    // The limit is 100 bytes, which the 101 of b.txt exceed by one.
    EXPECT_FALSE(UnpackZip(archive, inside, 100)) << problem;
    EXPECT_TRUE(log.Has(problem)) << log.entries;
    EXPECT_FALSE(FileExists(inside + "/a.txt")); // nothing at all is unpacked
    EXPECT_FALSE(FileExists(folder + "/out.txt"));
  }
}

TEST_F(ZipArchiveTest, TellsOfDamage) {
  for (const std::string& text : {std::string(1000, 'a') + "b", std::string("too short to be packed")}) {
    std::string archive = MakeZip({{"a.txt", text}});
    // A local header has 30 bytes and the name 5, so without an extra field the data starts at 35.
    archive[40] ^= 1; // in the bytes of the file
    EXPECT_FALSE(UnpackZip(archive, inside)) << text;
    EXPECT_FALSE(FileExists(inside + "/a.txt"));
  }
}
