/*
 * Checks the way between numeric ids and the names of models and stages, and the search for assets
 * that a model shares with a related one. The name tests are pure conversions in tables of input
 * and result, while the last test runs a game against a local bundle server.
 */
#include "stage/model/QuorinResourceUtility.h"
#include "tests/assets/load/LoadingGame.h"

namespace QuorinResourceUtility {
namespace {

TEST(QuorinResourceUtility, NamesModelsAndStages) {
  // A model id splits into one digit of category and then 3, 3 and 2 digits: 101212345 is 1, 012,
  // 123 and 45. An unknown category keeps its digits, and a minus sign shows in each part.
  const std::pair<int, const char*> models[] = {
      {101212345, "chr_012_123_45"}, {200100101, "ene_001_001_01"},     {300500000, "mob_005_000_00"},
      {12345, "unknown_000_123_45"}, {412345678, "unknown_123_456_78"}, {-101212345, "unknown_-012_-123_-45"},
  };
  for (const auto& [id, name] : models) EXPECT_EQ(ToModelIdName(id), name);
  const std::pair<int, const char*> stages[] = {
      {1020304, "bg_10_203_04"},  {102003, "bg_01_020_03"}, {0, "bg_00_000_00"},
      {12345678, "bg_12_345_67"}, {-5, "bg_-0_000_00"},
  };
  for (const auto& [id, name] : stages) EXPECT_EQ(ToStageName(id), name);
  const std::pair<int, int> digits[] = {{0, 1}, {-70, 1}, {9, 1}, {1000, 4}, {9999999, 7}, {99999999, 9}};
  for (const auto& [value, count] : digits) EXPECT_EQ(GetDigitNum(value), count) << value;
}

TEST(QuorinResourceUtility, ReadsNamesOfModels) {
  // An unknown prefix still yields the digits, as a negative id, while missing, non-numeric or
  // overlong parts give 0.
  const std::pair<const char*, int> names[] = {
      {"chr_012_123_45", 101212345}, {"mob_005_000_00", 300500000}, {"any_012_123_45", -101212345}, {"chr", 0},
      {"chr_012_12x_45", 0},         {"chr_999999_123_45", 0},
  };
  for (const auto& [name, id] : names) EXPECT_EQ(ToModelId(name), id) << name;
  // A "chr" further on in the name wins over the "ene" at its front.
  EXPECT_EQ(TryGetCategory("ene_chr_001_01"), ModelCategory::Chara);
  EXPECT_EQ(TryGetCategory(0), ModelCategory::Invalid);
  EXPECT_EQ(TryGetCategory(-101212345), ModelCategory::Invalid);
  EXPECT_EQ(ModelIDToCharaID(101212345), 12);
  EXPECT_TRUE(IsCharaModelFilename("ene_901_001_01"));
  for (auto name : {"ene_901_001", "ene_x_001_01", "any_901_001_01"}) EXPECT_FALSE(IsCharaModelFilename(name)) << name;

  AssetPath path("xor/one/chara_model_base/chr_012_123_45_more");
  // Whatever follows the fourth part of the name, here "_more", gives way to the new ending.
  ConvertInGameBlendShapeAssetPath(path);
  EXPECT_EQ(path.ToString(), "xor/one/chara_model_base/chr_012_123_45_bs_btl");
}

TEST(QuorinResourceUtility, FindsTheAssetsOfRelatedModels) {
  // Locals go in reverse order, so the game ends before the server, and the server before its
  // folder.
  const StorageFolder folder;
  const BundleServer server(folder.path, {{"xor/one/chara_model_base/chr_012_101_01_data_btl.txt", "first of the 100"},
                                          {"xor/one/chara_model_base/chr_012_123_00_data_btl.txt", "first variant"},
                                          {"xor/one/chara_model_base/ene_901_001_01_data_btl.txt", "itself"}});
  LoadingGame game(server);
  game.Begin();
  // Without assets of its own, 101212345 falls back to number 01 of its hundred, 101210101, and
  // passes over the existing chr_012_123_00. For 101229901 that would be chr_012_201_01, which is
  // not there, so the search fails.
  const std::pair<int, int> models[] = {
      {290100101, 290100101}, {290100102, 290100101}, {101212345, 101210101}, {101229901, 0}, {101212300, 101212300},
  };
  for (const auto& [id, found] : models) {
    AsciiString path;
    // Starts at -1 to show that a failed search writes 0 rather than leaving the id alone.
    int real_id = -1;
    EXPECT_EQ(GetCharaModelAssetPath(id, "xor/one/chara_model_base/", "_data_btl", path, real_id), found != 0) << id;
    EXPECT_EQ(real_id, found) << id;
  }
}

} // namespace
} // namespace QuorinResourceUtility
