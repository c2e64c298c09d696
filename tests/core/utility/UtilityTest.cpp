/*
 * Gathers checks of small helpers that share no state: number parsing, bits, emptiness, ground
 * coordinates, paths and the sorting order of renderers. Only the last needs an engine::World.
 */
#include <filesystem>
#include <memory>

#include <gtest/gtest.h>

#include "core/collections/Dictionary.h"
#include "core/text/Extension.h"
#include "core/utility/KavikExtention.h"
#include "core/utility/KavikUtility.h"
#include "core/utility/Path.h"
#include "core/utility/VectorConversions.h"
#include "engine/draw/Renderer.h"
#include "engine/objects/World.h"

// The position moves past what was read, from 1 to 4 for "-42", and stays put when there is no
// number or it lies beyond the text. A plus isn't taken. An int wraps around, so 2^32 + 1 gives 1,
// where ParseLong keeps the full value.
TEST(Extension, ParsesTheDigitsAtThePosition) {
  int position = 1;
  EXPECT_EQ(Extension::ParseInt("x-42abc", position), -42);
  EXPECT_EQ(position, 4);
  EXPECT_EQ(Extension::ParseInt("x-42abc", position), 0);
  EXPECT_EQ(position, 4);
  position = 9;
  EXPECT_EQ(Extension::ParseInt("12", position), 0);
  EXPECT_EQ(position, 9);
  EXPECT_EQ(Extension::ParseInt("+5"), 0);
  EXPECT_EQ(Extension::ParseInt("4294967297"), 1);
  EXPECT_EQ(Extension::ParseLong("-4294967297 "), -4294967297);
}

// The result tells whether the bit changed: bit 3 of 8 is set already, hence false. Bit numbers
// wrap at the width of the type, so 35 means bit 3 of an int and -1 means bit 63 of the wide
// value.
TEST(KavikUtility, SetsAndReversesBits) {
  int value = 8;
  EXPECT_FALSE(Kavik::Utility::SetBit(value, 3, true));
  EXPECT_TRUE(Kavik::Utility::SetBit(value, 35, false));
  EXPECT_EQ(value, 0);
  int64_t wide = 0;
  EXPECT_TRUE(Kavik::Utility::SetBit(wide, -1, true));
  EXPECT_EQ(wide, INT64_MIN);
  EXPECT_EQ(Kavik::Utility::ReverseBits(1u), 0x80000000u);
  EXPECT_EQ(Kavik::Utility::ReverseBits(-2), INT32_MAX);
}

TEST(KavikUtility, SortsAllRenderersBelow) {
  engine::World world;
  auto& root = engine::SceneObject::Create("root");
  auto& hidden = engine::SceneObject::Create("hidden", &root);
  // An inactive child has to be reached as well, or it would show up with an old order once
  // switched on.
  hidden.SetActive(false);
  const auto& outer = root.Add<engine::MeshRenderer>();
  const auto& inner = hidden.Add<engine::MeshRenderer>();
  Kavik::Utility::SetSortingOrder(root, 7);
  EXPECT_EQ(outer.sortingOrder, 7);
  EXPECT_EQ(inner.sortingOrder, 7);
}

TEST(KavikExtention, TellsWhatIsEmpty) {
  // The 8 is room to grow, not a count, so the list starts empty. One element is enough to end
  // that, even if it is 0.
  Kavik::Collections::List<int> list(8);
  Kavik::Collections::IntKeyDictionary<int> dictionary;
  EXPECT_TRUE(KavikExtention::IsNullOrEmpty(list));
  EXPECT_TRUE(KavikExtention::IsNullOrEmpty(dictionary));
  list.Add(0);
  dictionary.Add(0, 0);
  EXPECT_FALSE(KavikExtention::IsNullOrEmpty(list));
  EXPECT_FALSE(KavikExtention::IsNullOrEmpty(dictionary));
  EXPECT_FALSE(KavikExtention::IsNullOrEmpty(&dictionary));
  // Null pointers, raw or shared, count as empty and must not be followed.
  EXPECT_TRUE(KavikExtention::IsNullOrEmpty(static_cast<decltype(dictionary)*>(nullptr)));
  EXPECT_TRUE(KavikExtention::IsNullOrEmpty(std::shared_ptr<std::vector<int>>()));
  EXPECT_FALSE(KavikExtention::IsNullOrEmpty(std::string("a")));
}

// The second flat coordinate becomes z, and the height goes in between: (2, 5) at height 1 is (2,
// 1, 5). The way back drops the height.
TEST(VectorConversions, LayOntoTheGround) {
  EXPECT_EQ(Extension::ToVector3z({2, 5}, 1), engine::Vector3(2, 1, 5));
  EXPECT_EQ(Extension::ToVector2z({2, 1, 5}), engine::Vector2(2, 5));
}

// Only the last dot of the last part starts an extension, so "a.b/c" has none. A dot at the very
// end gives no extension either, yet the bare name loses it. Doubled slashes go from the folder as
// one, but the root keeps its slash.
TEST(Path, TakesPathsApart) {
  const struct {
    const char *path, *folder, *name, *bareName, *extension;
  } cases[] = {
      {"a/b/c.tar.gz", "a/b", "c.tar.gz", "c.tar", ".gz"},
      {"/c", "/", "c", "c", ""},
      {"a.b/c", "a.b", "c", "c", ""},
      {"a//c.", "a", "c.", "c", ""},
      {".hidden", "", ".hidden", "", ".hidden"},
      {"a/", "a", "", "", ""},
      {"", "", "", "", ""},
  };
  for (const auto& [path, folder, name, bareName, extension] : cases) {
    EXPECT_EQ(Kavik::Path::GetDirectoryName(path), folder) << path;
    EXPECT_EQ(Kavik::Path::GetFileName(path), name) << path;
    EXPECT_EQ(Kavik::Path::GetFileNameWithoutExtension(path), bareName) << path;
    EXPECT_EQ(Kavik::Path::GetExtension(path), extension) << path;
  }
  EXPECT_EQ(Kavik::Path::GetFullPath("x/../y"), std::filesystem::current_path() / "y");
  // A slash is put in even where there is one; an empty side adds nothing.
  EXPECT_EQ(Kavik::Path::Combine("a/", "b"), "a//b");
  EXPECT_EQ(Kavik::Path::Combine("a", ""), "a");
  EXPECT_EQ(Kavik::Path::Combine("", "b"), "b");
}
