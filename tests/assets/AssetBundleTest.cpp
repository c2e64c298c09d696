/*
 * Checks bundles from the writer to the loaded asset: BundleOf writes entries into bytes, Open
 * makes a bundle of them in memory, and Load or AssetRequest takes assets out by type and name.
 * References between assets, templates and scenes, damaged contents and files that shrink while in
 * use are covered as well. Failures show up as an empty result and, where something is damaged or
 * missing, as a line in the log. The fixture captures that log and expects it to be empty at the
 * end of each test.
 */
#include <filesystem>

#include <gtest/gtest.h>

#include "assets/files/AssetBundle.h"
#include "assets/files/AssetBundleDataWriter.h"
#include "assets/files/AssetBundleManifestInfo.h"
#include "assets/files/AssetBundleWriter.h"
#include "assets/files/AssetReferences.h"
#include "assets/files/AssetRequest.h"
#include "assets/files/CopyAssetBundleSettings.h"
#include "assets/files/TextAsset.h"
#include "assets/files/TextureSpriteList.h"
#include "engine/device/Clock.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/World.h"
#include "tests/LogCapture.h"
#include "tests/assets/StorageFolder.h"

namespace {

using engine::Sprite;
using engine::Texture;

struct Entry {
  AssetType type;
  std::string name, bytes;
};

std::string BundleOf(const std::vector<Entry>& entries) {
  AssetBundleWriter writer;
  for (const Entry& entry : entries) writer.Add(entry.type, entry.name, entry.bytes);
  return writer.Write();
}

std::shared_ptr<AssetBundle> Open(const std::vector<Entry>& entries, const char* name = "xor/all/test") {
  return AssetBundle::Open(name, SharedBytes(BundleOf(entries)));
}

// Two pixels wide and one high, which is the size that the tests expect of textures and sprites.
const std::string picture = engine::Picture{2, 1, {{1, 2, 3, 4}, {5, 6, 7, 8}}}.EncodePng();

class AssetBundleTest : public testing::Test {
 protected:
  // A test that provokes errors has to fetch them with TakeLog, or it fails here. So the other
  // tests also prove that nothing was logged.
  ~AssetBundleTest() override { EXPECT_EQ(log.entries, ""); }
  std::string TakeLog() { return std::exchange(log.entries, ""); }

  engine::LogCapture log;
};

TEST_F(AssetBundleTest, LoadsByNameAndType) {
  const std::string longText(5000, 'a');
  const auto bundle = Open({{AssetType::Sprite, "icon", R"({"texture":"icon"})"},
                            {AssetType::Texture, "icon", picture},
                            {AssetType::Text, "long", longText},
                            {AssetType::Text, "empty", ""}});
  const auto sprite = bundle->Load<Sprite>("icon");
  const auto texture = bundle->Load<Texture>("icon");
  ASSERT_TRUE(sprite && texture);
  // The sprite's "icon" means the texture of that name in its own bundle, and both ways lead to
  // the same object. Equal names are fine as long as the types differ.
  EXPECT_EQ(sprite->GetTexture(), texture.get());
  EXPECT_EQ(sprite->Name(), "icon");
  EXPECT_EQ(sprite->Size(), engine::Vector2(2, 1));
  EXPECT_EQ(bundle->Load<TextAsset>("long")->text(), longText);
  EXPECT_EQ(bundle->Load<TextAsset>("empty")->bytes(), "");
  // An asset of another type counts as not there. It isn't an error either, since the log must
  // stay empty.
  EXPECT_FALSE(bundle->Load<Texture>("long"));
  EXPECT_FALSE(bundle->Load<Texture>("other"));

  std::vector<std::string> names;
  for (const auto& asset : bundle->LoadAll()) names.push_back(asset->Name());
  EXPECT_EQ(names, (std::vector<std::string>{"empty", "icon", "icon", "long"}));
}

TEST_F(AssetBundleTest, WhatIsLoadedKeepsWhatItRefersTo) {
  // A reference into another bundle reads "bundle#asset". The icons are opened first, so that they
  // are there when the list is loaded.
  auto icons = Open({{AssetType::Sprite, "ok", R"({"texture":"ok"})"}, {AssetType::Texture, "ok", picture}},
                    "xor/one/ui_atlas/icons");
  auto user = Open({{AssetType::Settings, "list",
                     "TextureSpriteList\n"
                     R"({"items":[{"key":"b","sprite":"xor/one/ui_atlas/icons#ok"},{"key":"a"}]})"}});
  auto list = user->Load<TextureSpriteList>("list");
  EXPECT_EQ(list, user->Load<TextureSpriteList>("list"));
  // Both bundles are let go while the list lives on. It must keep its sprite, and through it the
  // texture, by itself.
  user = icons = nullptr;

  ASSERT_TRUE(list && list->Get("b"));
  const engine::Ref<Texture> texture = list->Get("b")->GetTexture();
  EXPECT_EQ(texture->Size(), engine::Vector2(2, 1));
  // "a" stands in the list without a sprite and "c" isn't in it at all; both give nothing.
  EXPECT_FALSE(list->Get("a"));
  EXPECT_FALSE(list->Get("c"));
  list = nullptr;
  // The Ref doesn't keep the texture alive: it turns empty once the list, the last owner, has
  // gone.
  EXPECT_FALSE(texture);
}

TEST_F(AssetBundleTest, LoadsBesideTheGame) {
  const auto bundle = Open({{AssetType::Sprite, "icon", R"({"texture":"icon"})"},
                            {AssetType::Texture, "icon", picture},
                            {AssetType::Text, "text", "hello"},
                            {AssetType::Text, "text2", "hello"}});
  // A request gets on only as frames of the clock begin, so waiting for it means beginning them.
  const auto finish = [](AssetRequest& request) {
    while (!request.isDone()) engine::Clock::Current().BeginFrame();
    EXPECT_EQ(request.progress(), 1);
  };
  const auto one = AssetRequest::Load<Sprite>(bundle, "icon");
  finish(*one);
  EXPECT_EQ(one->asset(), bundle->Load<Sprite>("icon"));
  // The name exists, but as a text: the request still gets done, only without an asset.
  const auto none = AssetRequest::Load<Sprite>(bundle, "text");
  finish(*none);
  EXPECT_FALSE(none->asset());
  AssetRequest all(bundle);
  finish(all);
  EXPECT_EQ(all.assets(), bundle->LoadAll());
  // Nobody waits for this one. It goes at the end of the test, perhaps in the middle of its work,
  // and must cope with that.
  AssetRequest dropped(bundle);
}

TEST_F(AssetBundleTest, LoadsTemplatesAndScenes) {
  engine::World world;
  const std::string json = R"({"name":"Top","children":[{"name":"A","position":[1,2,3]},{"name":"B"}]})";
  const auto bundle = Open({{AssetType::Template, "window", json}, {AssetType::Scene, "Title", json}});
  const auto window = bundle->Load<engine::SceneObject>("window");
  ASSERT_TRUE(window);
  EXPECT_EQ(engine::SceneObject::Clone(*window).Child(0).LocalPosition(), engine::Vector3(1, 2, 3));

  // The scene is found by its name in the open bundle, so the bundle has to live until it is
  // loaded, which takes a frame.
  world.Load("Title");
  world.Frame();
  // The outermost object, "Top", stands for the scene itself: its children become the roots.
  ASSERT_TRUE(world.ActiveScene().FindRoot("B"));
}

TEST_F(AssetBundleTest, DamagedAssetsAreNamedInTheLog) {
  // Each fails in its own way: bytes that are no picture, a texture that isn't in the bundle, an
  // unknown kind of settings, an unknown type, and a manifest that is too short. LoadAll must go
  // on past them to the good one.
  const auto bundle = Open({{AssetType::Texture, "a", "no picture"},
                            {AssetType::Sprite, "b", R"({"texture":"b"})"},
                            {AssetType::Settings, "c", "Nothing\n{}"},
                            {AssetType(99), "d", ""},
                            {AssetType::Manifest, "e", std::string(1, '\0')},
                            {AssetType::Text, "good", ""}});
  EXPECT_EQ(bundle->LoadAll().size(), 1);
  const std::string told = TakeLog();
  for (const char* name : {"a", "b", "c", "d", "e"}) {
    EXPECT_NE(told.find(std::string("Error assets: xor/all/test#") + name + " can't be loaded: "), told.npos) << name;
  }
}

TEST_F(AssetBundleTest, MissingReferencesAreNamedInTheLog) {
  const auto bundle = Open({{AssetType::Settings, "s",
                             "TextureSpriteList\n"
                             R"({"items":[{"key":"a","sprite":"xor/all/font#a"},{"key":"b"}]})"}});
  // The item stays in the list although its sprite is missing. The second item names no sprite, so
  // only the first one is told.
  EXPECT_EQ(bundle->Load<TextureSpriteList>("s")->items.size(), 2);
  EXPECT_EQ(TakeLog(), "Error assets: xor/all/test#s refers to the missing 'xor/all/font#a'\n");
}

TEST_F(AssetBundleTest, EveryCutIsNoticedAndTrailingBytesAreIgnored) {
  const std::string whole = BundleOf({{AssetType::Text, "one", std::string(100, 'x')}, {AssetType::Text, "two", "y"}});
  for (size_t length = 0; length < whole.size(); length++) {
    // Even a cut of a single byte must be noticed on opening, before an asset is asked for.
    EXPECT_FALSE(AssetBundle::Open("cut", SharedBytes(whole.substr(0, length)))) << length;
  }
  // The cuts have logged errors, which the end of the test would not accept.
  TakeLog();
  const auto longer = AssetBundle::Open("longer", SharedBytes(whole + "more"));
  EXPECT_EQ(longer->Load<TextAsset>("two")->text(), "y");
}

TEST_F(AssetBundleTest, SameAssetsGiveTheSameBytes) {
  const Entry a{AssetType::Text, "a", "1"}, b{AssetType::Texture, "b", "2"}, c{AssetType::Sprite, "b", "3"};
  // The writer puts the entries in an order of its own. Here b and c share a name, so the type has
  // to decide between them.
  EXPECT_EQ(BundleOf({a, b, c}), BundleOf({c, a, b}));
}

TEST_F(AssetBundleTest, CarriesManifestsAndSettings) {
  AssetBundleDataWriter table;
  table.Add({"xor/all/font", {1, 2, 3, 4}, {}, 5, {}});
  // The first line of a settings asset names its class, and the rest is the JSON with its fields.
  const auto bundle = Open({{AssetType::Manifest, "m", AssetBundleManifestInfo::ToBytes("12", table.Write())},
                            {AssetType::Settings, "s",
                             "CopyAssetBundleSettings\n"
                             R"({"assetPathList":["xor/all/font"]})"}});
  const auto manifest = bundle->Load<AssetBundleManifestInfo>("m");
  ASSERT_TRUE(manifest);
  EXPECT_EQ(manifest->version, "12");
  EXPECT_EQ(manifest->data.Get(AsciiString("xor/all/font")).size(), 5);
  EXPECT_EQ(bundle->Load<CopyAssetBundleSettings>("s")->assetPathList, std::vector<std::string>{"xor/all/font"});
}

// Reading must not end the client, whatever becomes of the disk.
TEST_F(AssetBundleTest, AFileMayFailWhileItIsOpen) {
  const StorageFolder folder;
  const std::string path = folder.path + "/bundle", filler = "filler";
  engine::WriteFile(path, filler + BundleOf({{AssetType::Text, "a", "first"}, {AssetType::Text, "b", "second"}}));
  // The bundle needn't begin where the file does: the six bytes of filler are skipped.
  const auto bytes = BundleBytes::FromFile(path, filler.size());
  ASSERT_TRUE(bytes);
  const auto bundle = AssetBundle::Open("xor/all/test", *bytes);
  ASSERT_TRUE(bundle);
  // The missing three bytes belong to the last asset. As the bundle is open already, its contents
  // are found cut only when "b" is loaded, while "a" before them still loads.
  std::filesystem::resize_file(path, std::filesystem::file_size(path) - 3);
  EXPECT_EQ(bundle->Load<TextAsset>("a")->text(), "first");
  EXPECT_FALSE(bundle->Load<TextAsset>("b"));
  EXPECT_EQ(TakeLog(), "Error assets: xor/all/test#b can't be loaded: it is cut off\n");
}

} // namespace
