/*
 * Checks that the text of an asset path is split into category, bundle and asset, and that these
 * parts give back the written path, the bundle name and the resource name. A table of cases runs
 * through one parameterized test, and a separate test builds paths from parts and compares them
 * with parsed ones.
 */
#include <gtest/gtest.h>

#include "assets/files/AssetPath.h"

namespace {

// The fields are filled by position in the table below: the input, its three parts, then the three
// texts made from them.
struct Case {
  std::string text, category, bundle, asset, written, bundleName, resource;
};

// GoogleTest finds this by argument-dependent lookup and shows the input text when a case fails.
void PrintTo(const Case& c, std::ostream* out) {
  *out << c.text;
}

class AssetPathText : public testing::TestWithParam<Case> {};

TEST_P(AssetPathText, IsTakenApartAndWrittenAgain) {
  const Case& c = GetParam();
  const AssetPath path(c.text);
  EXPECT_EQ(path.category.ToString(), c.category);
  EXPECT_EQ(path.bundle.ToString(), c.bundle);
  EXPECT_EQ(path.asset.ToString(), c.asset);
  EXPECT_EQ(path.ToString(), c.written);
  AsciiString bundleName;
  path.ToAssetBundleName(bundleName);
  EXPECT_EQ(bundleName.ToString(), c.bundleName);
  EXPECT_EQ(path.ToResourceName(), c.resource);
}

// With "one" the last part is the bundle, with "dir" the last two are bundle and asset, and with
// "all" the folder is the bundle and the last part the asset. An empty asset leaves a closing
// slash in the written path for "dir" and "all", but not in the bundle name. The limit of 64 also
// holds for writing: "xor/one/" and 56 letters fill it, so the added leading slash pushes out the
// last letter.
INSTANTIATE_TEST_SUITE_P(
    All, AssetPathText,
    testing::Values(
        Case{"xor/one/background/bg_000000012", "xor/one/background", "bg_000000012", "",
             "xor/one/background/bg_000000012", "xor/one/background/bg_000000012",
             "xor__one__background__bg_000000012"},
        Case{"xor/dir/event_img/banner/banner_7", "xor/dir/event_img", "banner", "banner_7",
             "xor/dir/event_img/banner/banner_7", "xor/dir/event_img/banner", "xor__dir__event_img__banner__banner_7"},
        Case{"xor/dir/story_img/000000123", "xor/dir/story_img", "000000123", "", "xor/dir/story_img/000000123/",
             "xor/dir/story_img/000000123", "xor__dir__story_img__000000123__"},
        Case{"xor/all/shader/standard", "xor/all/shader", "", "standard", "xor/all/shader/standard", "xor/all/shader",
             "xor__all__shader__standard"},
        Case{"xor/all/font", "xor/all/font", "", "", "xor/all/font/", "xor/all/font", "xor__all__font__"},
        // No folder end: all of it is the bundle.
        Case{"xor/one/card_icon", "", "xor/one/card_icon", "", "/xor/one/card_icon", "/xor/one/card_icon", ""},
        Case{"abc/xyz/folder/name", "abc/xyz/folder", "", "", "abc/xyz/folder", "abc/xyz/folder", "abc__xyz__folder"},
        // Only 64 characters count.
        Case{"xor/one/" + std::string(56, 'f') + "/name", "", "xor/one/" + std::string(56, 'f'), "",
             "/xor/one/" + std::string(55, 'f'), "/xor/one/" + std::string(55, 'f'), ""},
        Case{"", "", "", "", "", "", ""}));

TEST(AssetPath, IsMadeFromItsParts) {
  const AsciiString folder("f"), bundle("b"), asset("a");
  // A number can serve as the name, and its sign is kept.
  EXPECT_EQ(AssetPath("xor/one/f", -5).ToString(), "xor/one/f/-5");
  EXPECT_EQ(AssetPath(AssetPacking::one, AssetEncrypt::not_, folder, asset), AssetPath("not/one/f/a"));
  EXPECT_EQ(AssetPath(AssetPacking::all, AssetEncrypt::off, folder, asset), AssetPath("off/all/f/a"));
  // This constructor takes no packing, because a folder, a bundle and an asset together mean
  // "dir".
  EXPECT_EQ(AssetPath(AssetEncrypt::xor_, folder, bundle, asset), AssetPath("xor/dir/f/b/a"));

  AssetPath path("xor/dir/f/b/a");
  // ToAsciiString appends, so what the string already holds stays in front.
  AsciiString key("key:");
  path.ToAsciiString(key);
  EXPECT_EQ(key.ToString(), "key:xor/dir/f/b/a");
  // Set is given a part of the very path it overwrites, and must still leave it equal to a default
  // one.
  path.Set(path.asset);
  EXPECT_TRUE(path.isEmpty());
  EXPECT_EQ(path, AssetPath());
}

} // namespace
