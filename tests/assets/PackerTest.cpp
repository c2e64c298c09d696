/*
 * Checks the packer from end to end: tests write a content folder, run the packer on it and read
 * the result back through the manifest, as a client would. The fixture keeps both folders, the
 * number of bundles packed and the complaints of the latest run. Reading needs an earlier
 * successful Pack, because stored names come from the manifest it writes. The tests cover layout,
 * atlases, dependencies, pages made from text, repeated builds, version numbers and error
 * messages.
 */
#include <filesystem>

#include <gtest/gtest.h>

#include "StorageFolder.h"
#include "assets/files/AssetBundle.h"
#include "assets/files/AssetBundleManifestInfo.h"
#include "assets/files/AssetBundleUtility.h"
#include "assets/files/TextAsset.h"
#include "assets/files/TextureSpriteList.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/SceneObject.h"
#include "tools/packer/Packer.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageData.h"

namespace {

using Names = std::vector<std::string>;
using Files = std::map<std::string, std::string>;

// Has one field for each way in which content can point at other content: a list of sprites, a
// texture, an object and a plain path.
class SignForTests : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Sprite>> sprites;
  engine::Ref<engine::Texture> texture;
  engine::Ref<engine::SceneObject> object;
  std::string path;

  // Templates and page texts reach the class and its fields by the names given here.
  COMPONENT(SignForTests, Component, sprites, texture, object, path)
};

std::string Sign(const std::string& fields) {
  return "{\"name\": \"Sign\",\n \"components\": [{\"class\": \"SignForTests\",\n  \"fields\": {" + fields + "}}]}";
}

std::string Filled(int width, int height, const engine::Color32& color) {
  return engine::Picture{width, height, std::vector<engine::Color32>(width * height, color)}.EncodePng();
}
std::string Square(int size, const engine::Color32& color) {
  return Filled(size, size, color);
}

class PackerTest : public testing::Test {
 protected:
  // Adds or overwrites files and leaves others alone, so content from earlier calls in a test
  // stays.
  void Write(const Files& files) {
    for (const auto& [path, text] : files) engine::WriteFile(content_ + path, text, {.durable = false});
  }
  // Each run is a new Packer on the same two folders. Its results are copied out because it is
  // gone on return. A version of 0 leaves the choice of number to the packer.
  bool Pack(int version = 7) {
    Packer packer({.content = content_, .output = output_, .version = version});
    const bool isPacked = packer.Run();
    packedCount = packer.packedCount;
    complaints = packer.complaints;
    return isPacked;
  }
  // An empty path means the content folder itself.
  void Delete(const std::string& path) { std::filesystem::remove_all(content_ + path); }

  // Opens what was packed as the client does.
  std::shared_ptr<AssetBundle> Open(const std::string& path, const std::string& bundle, const AsciiString& storedName) {
    // A missing file becomes an empty text here, so the failure shows up later, when the bundle is
    // opened or used.
    std::string bytes = engine::ReadFile(output_ + path).value_or("");
    // Both the key and the length of the extra bytes in front come from the stored name, not from
    // the bundle's own, so a wrong stored name makes the bytes unreadable. A "not" bundle is used
    // as it is.
    if (bundle.starts_with("xor")) AssetBundleUtility::Decrypt(bytes, AssetBundleUtility::GetKey(storedName));
    if (bundle.starts_with("off")) bytes.erase(0, AssetBundleUtility::GetLoadAssetBundleOffset(storedName));
    return AssetBundle::Open(bundle, SharedBytes(std::move(bytes)));
  }
  // The manifest is itself an encrypted bundle. The version check ties this helper to runs with
  // the default version of 7.
  AssetBundleData Table(const std::string& path, const AsciiString& storedName) {
    const auto manifest = Open(path, "xor/M", storedName)->Load<AssetBundleManifestInfo>("AssetBundleManifestInfo");
    EXPECT_EQ(manifest->version, "7");
    return manifest->data;
  }
  AssetBundleData MainTable() { return Table("/server/and/7", AssetBundleUtility::GetManifestName()); }
  // Goes through the manifest to learn the stored name, checks the file against its entry, and
  // then decodes it with that same name.
  std::shared_ptr<AssetBundle> Open(const std::string& bundle) {
    const AssetBundleData::File file = MainTable().Get(AsciiString(bundle));
    AsciiString storedName;
    file.GetFileName(storedName);
    const std::string path = "/server/and/" + storedName.ToString();
    EXPECT_EQ(file.Verify(output_ + path), 1) << bundle;
    return Open(path, bundle, storedName);
  }
  // Keeps the manifest's order, and the tests compare that order as well.
  Names DependenciesOf(const std::string& bundle) {
    const AssetBundleData::File file = MainTable().Get(AsciiString(bundle));
    Names names;
    for (int i = 0; i < file.dependencyCount(); i++) {
      AsciiString name;
      file.GetDependency(i).GetAssetBundleName(name);
      names.push_back(name.ToString());
    }
    return names;
  }
  // Holds the full bytes of each file, so two equal results mean identical builds. The output
  // folder must exist, or the iterator throws.
  Files Output() {
    Files files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(output_)) {
      if (entry.is_regular_file()) files[entry.path().string()] = *engine::ReadFile(entry.path().string());
    }
    return files;
  }

  // Must stay ahead of the two paths below, which are built from it. The content path ends in a
  // slash and the output path doesn't, so paths in the output are written with a leading one.
  StorageFolder folder_;
  std::string content_ = folder_.path + "/content/";
  std::string output_ = folder_.path + "/output";
  int packedCount = 0;
  Names complaints;
};

TEST_F(PackerTest, TheClientFindsWhatTheFoldersSay) {
  // The second part of a path decides the grouping: "one" makes a bundle of each name, "dir" of
  // each inner folder and "all" of the whole folder. The files star.png, star__a.png and
  // star.sprite.json share the name star and so one bundle, which makes 4 bundles in the count
  // below.
  Write({{"not/one/talk/hello.csv", "hello"},
         {"off/dir/talk/first/a.csv", "first a"},
         {"off/dir/talk/first/b.csv", "first b"},
         {"xor/all/talk/a.csv", "all a"},
         {"xor/one/icon/star.png", Square(4, {1, 2, 3, 255})},
         {"xor/one/icon/star__a.png", Square(4, {9, 9, 9, 255})},
         {"xor/one/icon/star.sprite.json",
          R"({"border": [1, 1, 1, 1], "padding": [0, 1, 0, 0], "pivot": [0, 1], "pixelsPerUnit": 2})"},
         {"shipped.txt", "# comes along\nxor/one/icon\n"}});
  ASSERT_TRUE(Pack()) << testing::PrintToString(complaints);
  EXPECT_EQ(MainTable().count(), 4);
  EXPECT_EQ(Open("not/one/talk/hello")->Load<TextAsset>("hello")->text(), "hello");
  EXPECT_EQ(Open("off/dir/talk/first")->Load<TextAsset>("b")->text(), "first b");
  EXPECT_EQ(Open("xor/all/talk")->Load<TextAsset>("a")->text(), "all a");
  const auto icon = Open("xor/one/icon/star");
  // The values come from star.sprite.json, which describes the picture beside it and is not an
  // asset to load by itself here.
  const auto star = icon->Load<engine::Sprite>("star");
  EXPECT_EQ(star->Border(), engine::Vector4(1));
  EXPECT_EQ(star->Padding(), engine::Vector4(0, 1, 0, 0));
  EXPECT_EQ(star->pivot, engine::Vector2(0, 1));
  EXPECT_EQ(star->pixelsPerUnit, 2);
  EXPECT_TRUE(icon->Load<engine::Texture>("star__a"));

  // Shipped bundles have a manifest of their own, stored under its own name. It lists just the
  // bundles named in shipped.txt, where a line with # is a comment and a folder stands for what is
  // in it.
  const AsciiString internal = AssetBundleUtility::GetInternalManifestName();
  const AssetBundleData shipped = Table("/shipped/AssetBundles/and/" + internal.ToString(), internal);
  EXPECT_EQ(shipped.count(), 1);
  EXPECT_TRUE(shipped.Get(AsciiString("xor/one/icon/star")).isValid());
}

TEST_F(PackerTest, AtlasesKeepEachPictureWhole) {
  // The .atlas folder becomes one bundle without that ending, and its sprite list is named after
  // the bundle with "__list" added.
  Write({{"xor/one/ui_atlas/common.atlas/large.png", Square(20, {10, 0, 0, 255})},
         {"xor/one/ui_atlas/common.atlas/small.png", Square(3, {0, 20, 0, 255})},
         {"xor/one/ui_atlas/common.atlas/middle.png", Square(9, {0, 0, 30, 255})}});
  ASSERT_TRUE(Pack()) << testing::PrintToString(complaints);
  const auto list = Open("xor/one/ui_atlas/common")->Load<TextureSpriteList>("common__list");
  ASSERT_EQ(list->items.size(), 3);
  for (const auto& [name, size] : std::map<std::string, int>{{"large", 20}, {"middle", 9}, {"small", 3}}) {
    EXPECT_EQ(list->Get(name)->Size(), engine::Vector2(size)) << name;
    for (const auto& item : list->items) {
      // Compares each sprite with the others and leaves out itself, as it would overlap its own
      // area.
      EXPECT_TRUE(item.key == name || !item.sprite->GetRect().Overlaps(list->Get(name)->GetRect())) << name;
    }
  }
}

TEST_F(PackerTest, RecordsAllThatABundleNeeds) {
  // Here outer needs inner, and inner needs star. The path to hello is plain text, so it must name
  // a bundle that exists but doesn't become a dependency.
  Write({{"xor/one/icon/star.png", Square(4, {1, 2, 3, 255})},
         {"xor/one/ui/inner.template.json", Sign(R"("sprites": [null, "xor/one/icon/star"])")},
         {"xor/one/ui/outer.template.json", Sign(R"("object": "xor/one/ui/inner", "path": "not/one/talk/hello")")},
         {"not/one/talk/hello.csv", "hello"}});
  ASSERT_TRUE(Pack()) << testing::PrintToString(complaints);
  // The list includes what is needed indirectly: star is there because of inner.
  EXPECT_EQ(DependenciesOf("xor/one/ui/outer"), (Names{"xor/one/icon/star", "xor/one/ui/inner"}));
  EXPECT_EQ(DependenciesOf("xor/one/ui/inner"), Names{"xor/one/icon/star"});

  // The bundles that outer refers to are opened first and held to the end of the test, so that its
  // references can be resolved.
  const std::vector needed = {Open("xor/one/icon/star"), Open("xor/one/ui/inner")};
  const auto outer = Open("xor/one/ui/outer")->Load<engine::SceneObject>("outer");
  const auto* inner = outer->Get<SignForTests>()->object->Get<SignForTests>();
  // The null in the list keeps its place, which puts star at index 1.
  EXPECT_EQ(inner->sprites.at(1)->Name(), "star");
}

TEST_F(PackerTest, TextsBecomePagesWithTheirPictures) {
  // The outer svg names the atlas, each inner one with an id is a picture, and $gold is looked up
  // in the colours file.
  const std::string ui = R"(<svg atlas="ui">
<svg id="star" width="8" height="4" border="1"><rect width="8" height="4" fill="$gold"/></svg></svg>)";
  const Files files{{"look/game.colours.txt", "gold #ff8000"},
                    {"look/ui.svg", ui},
                    {"pages/home/home.page.txt", "box Home class=SignForTests sprites=star\n  SignForTests inner"},
                    {"pages/home/later.page.txt", "box Later class=NobodyKnowsThis"}};
  Write(files);
  ASSERT_TRUE(Pack()) << testing::PrintToString(complaints);
  // The page text names just the picture; the packer finds the atlas it lies in and records that
  // bundle.
  EXPECT_EQ(DependenciesOf("xor/one/ui_prefab/home"), Names{"xor/one/ui_atlas/ui"});
  EXPECT_TRUE(Open("xor/one/ui_prefab/later")->Load<engine::SceneObject>("later")->Get<Page>())
      << "it is plain until its class is there";
  const auto atlas = Open("xor/one/ui_atlas/ui");
  const auto page = Open("xor/one/ui_prefab/home")->Load<engine::SceneObject>("home");
  const engine::Ref<engine::Sprite> star = page->Get<SignForTests>()->sprites.at(0);
  // A border of 1 in the drawing comes back as 2 because the picture is drawn larger than its
  // units; dividing by pixelsPerUnit gives the 8 by 4 of the drawing again.
  EXPECT_EQ(star->Border(), engine::Vector4(2));
  EXPECT_EQ(star->Size() / star->pixelsPerUnit, engine::Vector2(8, 4));

  // Another shape changes the atlas only, another size the page too.
  Write({{"look/ui.svg", ui + "<!-- -->"}});
  ASSERT_TRUE(Pack());
  // An XML comment alters the source but not the picture, so no bundle is packed again.
  EXPECT_EQ(packedCount, 0);
  Write({{"look/game.colours.txt", "gold #ff8001"}});
  ASSERT_TRUE(Pack());
  // Replaces the page with one that names a picture no drawing has; the complaint points at the
  // text, not at the page made from it.
  Write({{"pages/home/home.page.txt", "box Home class=SignForTests sprites=moon"}});
  EXPECT_FALSE(Pack());
  EXPECT_EQ(complaints, Names{"pages/home/home.page.txt:1: there is no picture 'moon'"});
}

TEST_F(PackerTest, TextsSayWherePagesLead) {
  // The scene files say which pages there are and where their transitions lead, the page files
  // what a page shows, and the kinds file which words a page text may use. Later is left without
  // class and text, and Plain has a text but no class, to show what becomes of each.
  Write({{"pages/home.scenes.txt", R"(
context Normal 5
scene Home in Normal
  + Create Header
  page Home class=SignForTests backPoint
    + BGM 12
    ToShop ToSale -> Shop FadeOut KeepFadeOut=0
    ToLater -> Later
    ToPlain -> Plain
    Back -> [BACK_2]
  page Later
  page Plain noWayBack
    brings Board
)"},
         {"pages/plain.page.txt", "box Plain class=\n  tap ->Next"},
         {"pages/shop.scenes.txt", "scene Home in Normal\n  popup Shop class=SignForTests"},
         {"pages/home.page.txt", "box Home class=SignForTests\n  topbar \"My home\"\n  topbar STR_Hello \"hello\""},
         {"pages/shop.page.txt", "box Shop class=SignForTests"},
         {"look/a.kinds.txt",
          "define topbar SignForTests path=$text text=\"\"\ndefine tap SignForTests path=$event event=\"\""}});
  ASSERT_TRUE(Pack()) << testing::PrintToString(complaints);
  const auto container = Open("xor/all/resident_settings")->Load<PageSceneContainer>("pagescene_quorin");
  ASSERT_TRUE(container) << testing::PrintToString(complaints);
  const PageData* home = container->FindPage("Home");
  const PageData* shop = container->FindPage("Shop");
  ASSERT_TRUE(home && shop);
  // Without the page there is nothing to lead to, so the transition ToLater is dropped below,
  // while ToPlain stays.
  EXPECT_FALSE(container->FindPage("Later")) << "neither class nor text tells what it shows";
  ASSERT_TRUE(container->FindPage("Plain")) << "its text is shown until its class is there";
  EXPECT_EQ(container->FindPage("Plain")->templates.size(), 1) << "only its class asks for others";
  // The text of Shop says no more than popup, and that alone keeps it out of the history.
  EXPECT_TRUE(home->backPoint && shop->popup && shop->noHistory);
  // A topbar with a name and a text gives the page a string under that name; the one with just a
  // text sets the title that the Header command receives.
  EXPECT_EQ(*home->FindString("STR_Hello"), "hello");
  EXPECT_EQ(home->FindCommand("Header")->args.at(0), "My home");
  // ToShop and ToSale stand before the same arrow, so the second name has to lead to Shop as well.
  EXPECT_EQ(home->FindTransition("ToSale")->nextPage, shop->guid);
  // The 0 written after KeepFadeOut arrives as the last argument, as text.
  EXPECT_EQ(home->FindTransition("ToSale")->commands.at(1).args, (Names{"5", "0"}));
  // A way back has no page of its own; it is a guid whose first number counts the steps, 2 for
  // [BACK_2] and 1 for the plain way back below.
  EXPECT_EQ(home->FindTransition("Back")->nextPage, (Int4{2, 0, 0, 0}));
  EXPECT_FALSE(home->FindTransition("ToLater"));
  EXPECT_TRUE(home->FindTransition("ToPlain"));
  ASSERT_TRUE(container->FindPage("Plain")->FindTransition("Next")) << "a page that nobody acts for leads back";
  EXPECT_EQ(container->FindPage("Plain")->FindTransition("Next")->nextPage, (Int4{1, 0, 0, 0}));

  // Overwrites the scene of Shop with a transition to a missing page and adds Home2, whose text
  // offers no way to leave it.
  Write({{"pages/shop.scenes.txt", "scene Home in Normal\n  popup Shop quick\n    A -> Nowhere\n  page Home2"},
         {"pages/home2.page.txt", "box Home2 class="}});
  EXPECT_FALSE(Pack());
  // Looks for each complaint among the others, because this run is expected to report more than
  // one.
  EXPECT_THAT(complaints, testing::Contains("pages/shop.scenes.txt:3: there is no page 'Nowhere'"));
  EXPECT_THAT(complaints, testing::Contains(testing::HasSubstr("Home2 has neither topbar nor header nor a button")));
}

TEST_F(PackerTest, PacksOnlyWhatHasChanged) {
  // Just the first of the two bundles is shipped as well, which matters for the count of files at
  // the end.
  Write({{"xor/one/talk/a.csv", "a"}, {"xor/one/talk/b.csv", "b"}, {"shipped.txt", "xor/one/talk/a"}});
  ASSERT_TRUE(Pack());
  EXPECT_EQ(packedCount, 2);
  const Files first = Output();
  ASSERT_TRUE(Pack());
  EXPECT_EQ(packedCount, 0);
  // Even the manifests must come out byte for byte the same when nothing has changed.
  EXPECT_EQ(Output(), first);

  Write({{"xor/one/talk/a.csv", "changed"}});
  ASSERT_TRUE(Pack());
  EXPECT_EQ(packedCount, 1);
  EXPECT_EQ(Output().size(), first.size()); // the old build is gone
  Write({{"xor/one/talk/a.csv", "a"}});
  // With the old content back, the build equals the first one exactly: the result depends on the
  // content and not on the builds between.
  ASSERT_TRUE(Pack());
  EXPECT_EQ(Output(), first);

  Delete("xor/one/talk/b.csv");
  ASSERT_TRUE(Pack());
  EXPECT_EQ(MainTable().count(), 1);
  // The deleted bundle wasn't shipped, so one file goes and not two.
  EXPECT_EQ(Output().size(), first.size() - 1);
}

TEST_F(PackerTest, CountsUpWhenABundleHasChanged) {
  // Uses EXPECT because ASSERT can't be used in a function that returns a value. Pack(0) lets the
  // packer count, and the number is read from the version file it leaves.
  const auto versionWith = [&](const char* text) {
    Write({{"xor/one/talk/a.csv", text}});
    EXPECT_TRUE(Pack(0));
    return std::stoi(Output().at(output_ + "/server/version"));
  };
  const int first = versionWith("a");
  // The count starts from the time in seconds rather than from 1, which still fits the int that
  // stoi returns.
  EXPECT_GT(first, 1'700'000'000) << "as no other copy of the project has it, nor a folder of bundles";
  EXPECT_EQ(versionWith("a"), first);
  const int second = versionWith("b");
  EXPECT_GT(second, first);
  // Returning to the earlier text is a change too, so the number rises again instead of going back
  // to first.
  EXPECT_GT(versionWith("a"), second);
  // Puts in a number far below the time; the next build must go on from the time and not with 10.
  engine::WriteFile(output_ + "/server/version", "9");
  EXPECT_GE(versionWith("b"), first) << "an older count goes on with the time";
}

TEST_F(PackerTest, NamesWhatIsWrongAndWhere) {
  // Each case below adds its mistake to these two files, which give it a real sprite and a real
  // text to refer to. The map is sorted, so its first entry is the picture, and cases that need
  // valid picture bytes take them from there.
  const Files sound = {{"xor/one/icon/star.png", Square(4, {1, 2, 3, 255})}, {"xor/one/talk/a.csv", "a"}};
  const std::string ui = "xor/one/ui/s.template.json";
  // Each case is a set of files and a part of the complaint it must cause. Where the text has a
  // line, the number is checked too. The two cases of overlong names have 10 + 60 = 70 and 10 + 30
  // + 1 + 30 = 71 letters without the ending, against a limit of 64.
  const struct {
    Files files;
    std::string complaint;
  } cases[] = {
      {{{ui, Sign(R"("sprites": ["xor/one/icon/moon"])")}}, ui + ":3: there is no bundle xor/one/icon/moon"},
      {{{ui, Sign("\n\"path\": \"xor/one/icon/moon\"")}}, ui + ":4: there is no bundle xor/one/icon/moon"},
      {{{ui, Sign("\"path\": \"se_moon\"")}}, ui + ":3: there is no bundle xor/one/se/se_moon.sab"},
      {{{"look/a.kinds.txt", "define sign SignForTests\n  SignForTests path=ef_moon"}, {"pages/a.page.txt", "sign"}},
       "look/a.kinds.txt:2: there is no bundle off/one/effect/ef_moon"},
      {{{ui, Sign(R"("sprites": ["xor/one/icon/star#moon"])")}},
       ui + ":3: there is no 'moon' in the bundle xor/one/icon/star"},
      {{{ui, Sign(R"("texture": "xor/one/talk/a")")}},
       ui + ":3: 'xor/one/talk/a' is another kind of asset than asked for"},
      {{{ui, Sign(R"("object": "xor/one/ui/t")")}, {"xor/one/ui/t.template.json", Sign(R"("object": "xor/one/ui/s")")}},
       "need each other"},
      {{{ui, Sign(R"("object": "Nowhere")")}}, ui + ": "},
      {{{ui, "{"}}, ui + ": "},
      {{{"xor/one/a/a.settings.json", R"({"class": "Nothing"})"}}, "there is no class of settings 'Nothing'"},
      {{{"xor/one/a/a.settings.json", R"({"class": "CopyAssetBundleSettings", "assetPath": []})"}},
       "CopyAssetBundleSettings has no field 'assetPath'"},
      {{{"xor/one/a/a.settings.json", R"({"class": "CopyAssetBundleSettings", "assetPathList": ["xor/all/font"]})"}},
       "xor/one/a/a.settings.json:1: there is no bundle xor/all/font"},
      {{{"xor/one/a/a.png", "no picture"}}, "xor/one/a/a.png: it is no picture"},
      {{{"xor/one/a/x/a.png", sound.begin()->second}, {"xor/one/a/x/a.jpg", sound.begin()->second}},
       "the bundle has another a"},
      {{{"xor/dir/a/a.csv", ""}}, "xor/dir/a/a.csv: belongs in a folder"},
      {{{"xor/one/ui_prefab/more/s.template.json", Sign("")}}, "xor/one/ui_prefab/more: templates are found by"},
      {{{"xor/one/a/" + std::string(60, 'n') + ".csv", ""}}, "longer than 64 letters"},
      {{{"xor/dir/a/" + std::string(30, 'n') + "/" + std::string(30, 'n') + ".csv", ""}}, "longer than 64 letters"},
      {{{"xor/one/a/b#c.csv", ""}}, "and no '#'"},
      {{{"xor/one/a/a.atlas/large.png", Filled(4095, 1, {1, 2, 3, 255})}}, "don't fit on one texture"},
      {{{"xor/two/a/a.csv", ""}}, "xor/two: "},
      {{{"zip/one/a/a.csv", ""}}, "zip: "},
      {{{"shipped.txt", "\nxor/all/font"}}, "shipped.txt:2: there is no bundle xor/all/font"},
  };
  for (const auto& [files, complaint] : cases) {
    // Write only adds files, so what the case before left has to go, or its mistake would be
    // reported again.
    for (const char* folder : {"", "xor", "zip", "shipped.txt"}) Delete(folder);
    Write(sound);
    Write(files);
    // The second run meets whatever the failed one left in the output and must not take the
    // content for packed.
    for (int run = 0; run < 2; run++) { // it stays wrong
      EXPECT_FALSE(Pack()) << complaint;
      // One mistake must give one complaint, even where two templates need each other.
      EXPECT_EQ(complaints.size(), 1) << testing::PrintToString(complaints);
      // The search runs over the printed list, in which double quotes and backslashes are escaped,
      // so an expected text can't contain them as they are.
      EXPECT_NE(testing::PrintToString(complaints).find(complaint), std::string::npos)
          << testing::PrintToString(complaints) << " lacks " << complaint;
    }
  }
}

} // namespace
