/*
 * Checks tables stored row by row: finding rows by key, the shared instance of each class, reading
 * bytes back by field name, and errors for missing or damaged data. Sources become bytes through
 * TableSource, and TableFromBytes picks the class by the name stored in those bytes. Some row
 * types made up here are registered under names of their own, so that long keys, repeated keys and
 * changed fields can be tried without a real table.
 */
#include <functional>

#include "TableMaker.h"
#include "assets/files/AssetBundle.h"
#include "assets/files/AssetBundleWriter.h"
#include "data/tables/SceneTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/TutorialTables.h"
#include "data/tables/UserTables.h"
#include "tests/LogCapture.h"

namespace {

struct LongRow {
  int64_t key = 0;
  int32_t value = 0;
  DESCRIBE(LongRow, key, value)
};
using LongContainer = LongKeyContainerBase<LongRow>;

struct RepeatedRow {
  // Lets several rows have the same key; Get() then gives the first of them as written.
  static constexpr bool keysRepeat = true;
  int32_t key = 0;
  int32_t value = 0;
  DESCRIBE(RepeatedRow, key, value)
};
using RepeatedContainer = IntKeyContainerBase<RepeatedRow>;

// One table in two versions of the program.
struct OldEntry {
  int32_t key = 0;
  std::string gone;
  std::string text;
  DESCRIBE(OldEntry, key, gone, text)
};
// Compared with OldEntry, the fields are in another order, one is gone, the key is wider and one
// is new with a default.
struct NewEntry {
  std::string text;
  int64_t key = 0;
  int32_t added = 7;
  DESCRIBE(NewEntry, text, key, added)
};
using OldContainer = NotValueKeyContainerBase<GroupRow<std::string, OldEntry>>;
using NewContainer = NotValueKeyContainerBase<GroupRow<std::string, NewEntry>>;

// These objects register the classes under their names, which has to happen before a test converts
// or reads such a table.
const TableClass<LongContainer> longs("testlong");
const TableClass<RepeatedContainer> repeated("testrepeated");
const TableClass<OldContainer> oldOnes("testold");
const TableClass<NewContainer> newOnes("testnew");

std::string BytesOf(std::string_view className, const std::string& source) {
  Conversion conversion("test.csv");
  return TableSource(className, source, conversion).Convert();
}

// What is told of a read through something that is missing.
std::string ProblemOf(const std::function<void()>& read) {
  // Get() itself doesn't throw on a miss. The error comes from reading a field through its result,
  // so the lambdas have to touch one.
  try {
    read();
  } catch (const engine::NullReference& error) {
    return error.what();
  }
  return "";
}

} // namespace

TEST(RowTables, FindRowsByTheirKeys) {
  const TableMaker<UserRankContainer> ranks("userrank", "key,totalExp\n3,300\n-7,1\n2147483647,9\n1,100\n2,200\n");
  for (auto [key, exp] : {std::pair(-7, 1), {1, 100}, {2, 200}, {3, 300}, {2147483647, 9}}) {
    EXPECT_EQ(ranks->Get(key)->totalExp, exp);
  }
  EXPECT_EQ(ranks->Get(4), nullptr);
  // The rows were sorted by key when the table was made, negative keys first.
  EXPECT_EQ(ranks->items[0].key, -7);

  const TableMaker<LongContainer> battles("testlong", "key,value\n10100010102,2\n10100010101,1\n");
  EXPECT_EQ(battles->Get(10100010102)->value, 2);
  EXPECT_EQ(battles->Get(1510075910), nullptr); // the same lower 32 bits

  // The last two have the same hash.
  const TableMaker<SceneGroupContainer> pages("scenegroup", "key,group\nホーム,home\namcm_,a\namlmp,b\n");
  // Equal hashes mean that the texts themselves must be compared to tell two keys apart.
  EXPECT_EQ(pages->Get("ホーム")->group + pages->Get("amcm_")->group + pages->Get("amlmp")->group, "homeab");
  EXPECT_EQ(pages->Get("amcm"), nullptr);
  EXPECT_EQ(ProblemOf([&] { (void)pages->Get("amcm")->group; }), "the table 'scenegroup' lacks a row");

  const TableMaker<RepeatedContainer> objects("testrepeated", "key,value\n2,1\n1,2\n2,3\n");
  EXPECT_EQ(objects->Get(2)->value, 1);

  const TableMaker<SeasonScheduleContainer> seasons("seasonschedule", "seasonid,name\n9,late\n1,early\n");
  EXPECT_EQ(seasons->items[0].name, "late"); // as written
  // A source without even a header gives an empty table, in which lookups miss as usual.
  const TableMaker<UserTitleContainer> empty("usertitle", "# none yet");
  EXPECT_EQ(empty->Get(0), nullptr);
}

TEST(RowTables, HashTextsIn16BitUnits) {
  // The emoji takes two units. The last text needs its explicit length, as a plain literal would
  // end at the NUL; the hash stops there too and equals that of the empty text.
  const std::pair<std::string_view, int32_t> cases[] = {{"", 371857150},
                                                        {"BUTTON_ENABLE", -1782515756},
                                                        {"日本", -1383578803},
                                                        {"😀", 1126268081},
                                                        {{"\0x", 2}, 371857150}};
  for (auto [text, hash] : cases) EXPECT_EQ(ContainerFinder::TextHash(text), hash) << text;
}

TEST(RowTables, AreTheInstanceOfTheirClassWhileTheyAreHeld) {
  EXPECT_EQ(ShopContainer::instance(), nullptr);
  EXPECT_EQ(ProblemOf([] { ShopContainer::instance()->Get(1); }), "the table 'shop' isn't loaded");
  {
    // The inner block matters: the instance is set while shops lives and is gone after the closing
    // brace.
    const TableMaker<ShopContainer> shops("shop", "key,shopType,isPurchase\n5,Guild,1\n4,Guild,0\n3,Guild,1\n");
    EXPECT_EQ(ShopContainer::instance(), shops.Get());
    EXPECT_EQ(ProblemOf([] { (void)ShopContainer::instance()->Get(1)->shopName; }), "the table 'shop' has no key 1");

    using ShopContainerEx::GetShop;
    // Two Guild rows have isPurchase 1, with keys 5 and 3; the lower key is found although it is
    // written last.
    EXPECT_EQ(GetShop(ShopContainer::instance(), ShopType::Guild, 1)->key, 3);
    EXPECT_EQ(GetShop(ShopContainer::instance(), ShopType::Guild, 2), nullptr);

    ShopContainer debug;
    // A container marked as debug must neither take the place of the held table nor clear it.
    debug.isDebug = true;
    debug._SetInstance();
    debug._ClearInstance();
    EXPECT_EQ(ShopContainer::instance(), shops.Get());
  }
  EXPECT_EQ(ShopContainer::instance(), nullptr);
  EXPECT_EQ(ShopContainerEx::GetShop(ShopContainer::instance(), ShopType::Guild, 1), nullptr);
}

TEST(RowTables, AreReadBackByTheNamesOfTheirFields) {
  std::string bytes = BytesOf("testold", "group,key,gone,text\nb,2,x,two\nb,1,y,one\na,1,z,first\n");
  // Both names have seven letters, so the rest of the bytes, including any stored length, stays
  // right. The data of the old class is now read as the new one.
  bytes.replace(bytes.find("testold"), 7, "testnew");
  std::unique_ptr<TableAsset> table;
  TableFromBytes(bytes, table);
  const auto& read = static_cast<NewContainer&>(*table);
  // The text is found although its place in the row has changed, and the field that is gone is
  // skipped.
  EXPECT_EQ(read.Get("b")->container.Get(2)->text, "two");
  // The bytes have no such field, so the default of NewEntry stays.
  EXPECT_EQ(read.Get("b")->container.Get(1)->added, 7);
  EXPECT_EQ(read.Get("a")->container.Get(2), nullptr);
  EXPECT_EQ(ProblemOf([&] { (void)read.Get("a")->container.Get(2)->text; }), "the table 'testnew' has no key 2");
}

TEST(RowTables, SayWhatIsDamaged) {
  const std::string bytes = BytesOf("tutorialflow", "group,key,script\nPrologue,0,5\n1,1,6\n2,0,7\n");
  const auto problemOf = [](const std::string& damaged) -> std::string {
    std::unique_ptr<TableAsset> table;
    try {
      TableFromBytes(damaged, table);
    } catch (const std::runtime_error& error) {
      return error.what();
    }
    return "";
  };
  EXPECT_EQ(problemOf(bytes), "");
  // The missing byte belongs to the very last field. That it lies in items[1] shows that there are
  // two groups: Prologue and 1 are the same one.
  EXPECT_NE(problemOf(bytes.substr(0, bytes.size() - 1)).find("items[1].container.items[0].script"), std::string::npos);
  // The class name is read first, so nothing after it is needed for this error. The escape ends
  // after A3, because x isn't a hex digit.
  EXPECT_EQ(problemOf("\xA3xyz"), "there is no class for tables named 'xyz'");
  // Whatever is wrong, it is told or does no harm.
  for (size_t at = 0; at < bytes.size(); at++) {
    for (int bit = 0; bit < 8; bit++) {
      std::string damaged = bytes;
      damaged[at] ^= 1 << bit;
      // Only std::runtime_error is caught inside, so an exception of another kind would end the
      // test as failed.
      problemOf(damaged);
    }
    // Unlike a flipped bit, a cut must be noticed wherever it is, down to the empty text at 0.
    EXPECT_NE(problemOf(bytes.substr(0, at)), "");
  }
}

TEST(RowTables, AreLoadedOutOfBundles) {
  const std::string bytes = BytesOf("userrank", "key,totalExp\n1,5\n");
  AssetBundleWriter writer;
  writer.Add(AssetType::Table, "whole", bytes);
  writer.Add(AssetType::Table, "damaged", bytes.substr(0, bytes.size() - 1));
  const auto bundle = AssetBundle::Open("xor/one/container/test", SharedBytes(writer.Write()));
  EXPECT_EQ(bundle->Load<UserRankContainer>("whole")->Get(1)->totalExp, 5);
  // Set up after the good table is loaded, so that the log covers just the damaged one.
  const engine::LogCapture log;
  // Loading from a bundle doesn't throw; the problem goes to the log with the bundle, the asset
  // and the field.
  EXPECT_EQ(bundle->Load<UserRankContainer>("damaged"), nullptr);
  EXPECT_TRUE(log.Has("xor/one/container/test#damaged can't be loaded: items[0].")) << log.entries;
}
