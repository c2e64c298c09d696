/*
 * Asks the loading helpers for pictures, atlas sprites, cut-ins and CSV lines from a made-up
 * bundle server, and checks what widgets and callbacks get from them. A test starts requests, lets
 * them finish with game.Rest(), and then looks at the sprite, its alpha texture and whether the
 * widget is visible. What is checked before Rest() is what a call does at once, which depends on
 * whether the loader already holds the picture. Where a test counts answers, it does so in the
 * fixture's done.
 */
#include "assets/load/SingleAssetLoader.h"
#include "assets/load/TextLoads.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/ui/Canvas.h"
#include "shared/icons/WidgetPictures.h"
#include "tests/assets/load/LoadingGame.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/images/SplitAlphaRawImage.h"

namespace {

// The pixel list has to match the size: 2 x 2 needs four entries. Every picture looks the same, so
// the tests tell them apart by name.
std::string Square() {
  return engine::Picture{2, 2, std::vector<engine::Color32>(4, {1, 2, 3, 255})}.EncodePng();
}

// A picture's transparency is a second file, ending in "__a" for icons and "_a" for cut-ins. Moon,
// cloud and the second cut-in have none, and several tests rest on that, so adding one would
// change their results.
const BundleServer::Content content = {
    {"xor/one/icon/star.png", Square()},
    {"xor/one/icon/star__a.png", Square()},
    {"xor/one/icon/moon.png", Square()},
    {"xor/one/icon/sun.png", Square()},
    {"xor/one/icon/mist.png", Square()},
    {"xor/one/icon/rain.png", Square()},
    {"xor/dir/icons/sky/sun.png", Square()},
    {"xor/dir/icons/sky/sun__a.png", Square()},
    {"xor/dir/icons/sky/cloud.png", Square()},
    {"xor/one/ui_atlas/marks.atlas/new.png", Square()},
    {"xor/one/card_cutin/card_cutin_000000001.png", Square()},
    {"xor/one/card_cutin/card_cutin_000000001_a.png", Square()},
    {"xor/one/card_cutin/card_cutin_000000002.png", Square()},
    {"xor/one/chara_reaction/lines.csv", "one,1\ntwo,2\n"},
};

class LoadedPictures : public testing::Test {
 protected:
  // The test bodies use game.loader straight away, so the game has to have begun before them.
  LoadedPictures() { game.Begin(); }

  template <class Widget>
  Widget& Make(const char* name) {
    // The object is switched off before the widget is added, so a widget that is active later was
    // shown by a load or by the test itself.
    auto& object = engine::SceneObject::Create(name);
    object.SetActive(false);
    return object.Add<Widget>();
  }
  // Raises done when a load answers. The callback writes into the fixture, so it must not run
  // after the test has ended.
  engine::Callback<void()> Count() {
    return {game.loader.Get(), [this] { done++; }};
  }

  // The order matters: the server is built from the folder's path and the game from the server,
  // and they are torn down the other way round.
  StorageFolder folder;
  BundleServer server{folder.path, content};
  LoadingGame game{server};
  int done = 0;
};

TEST_F(LoadedPictures, AnImageShowsItselfWithItsPicture) {
  auto& image = Make<SplitAlphaImage>("image");
  // True asks for the transparency as well. Moon has none, so the image stays hidden and Count()
  // is not called.
  LoadSupportUtility::LoadSprite(*game.loader, image, AssetPath("xor/one/icon/moon"), true, Count());
  game.Rest();
  EXPECT_FALSE(image.Object().IsActive()) << "its transparency is missing";
  LoadSupportUtility::LoadSprite(*game.loader, image, AssetPath("xor/one/icon/star"), true, Count());
  game.Rest();
  ASSERT_TRUE(image.GetSprite());
  EXPECT_EQ(image.GetSprite()->Name() + " " + image.GetAlphaTexture()->Name(), "star star__a");
  EXPECT_TRUE(image.Object().IsActive());
  // There is no Rest() before the check: the first star made done 1, and this one has to make it 2
  // before the call returns.
  LoadSupportUtility::LoadSprite(*game.loader, image, AssetPath("xor/one/icon/star"), true, Count());
  EXPECT_EQ(done, 2) << "what the loader holds is shown within the call";
  // False lets a picture do without transparency, and the check at the end refuses whatever path
  // it is given.
  LoadSupportUtility::LoadSprite(*game.loader, image, AssetPath("xor/one/icon/moon"), false, Count(), true,
                                 {&image, [](const AssetPath&) { return false; }});
  EXPECT_EQ(image.GetSprite()->Name(), "star") << "refused by the check";
}

TEST_F(LoadedPictures, AskingForAPictureHidesNothing) {
  auto& image = Make<SplitAlphaImage>("image");
  image.Object().SetParent(&engine::SceneObject::Create("canvas").Add<engine::Canvas>().Object());
  image.Object().SetActive(true);
  // Loads finish first and a frame is drawn after them, so the vertices show the state after the
  // answer, not the one before it.
  const auto isDrawn = [&] {
    game.Rest();
    game.Frame();
    return !image.Drawing().vertices.empty();
  };
  EXPECT_TRUE(isDrawn());
  // No such file is in the content, so no sprite can arrive. The image was visible without one and
  // has to go on drawing.
  LoadSupportUtility::LoadSprite(*game.loader, image, AssetPath("xor/one/icon/missing"));
  EXPECT_TRUE(isDrawn());
}

TEST_F(LoadedPictures, AnImageShowsWhatItWasAskedForLast) {
  auto& image = Make<SplitAlphaImage>("image");
  const auto ask = [&](const char* name) {
    LoadSupportUtility::LoadSprite(*game.loader, image, AssetPath(std::string("xor/one/icon/") + name), false, Count());
  };
  ask("star");
  game.Rest();
  ask("moon"); // on its way when the one that is held comes back
  // The loader holds star, so it is shown at once, while moon is still loading. When moon arrives,
  // it must not replace the later wish.
  ask("star");
  game.Rest();
  EXPECT_EQ(image.GetSprite()->Name(), "star");
  // The two requests for star count. Moon was overtaken, so its callback is never called.
  EXPECT_EQ(done, 2);

  ask("sun");
  // This also calls off the request for sun that is still on its way.
  LoadSupportUtility::ShowNothing(&image);
  game.Rest();
  EXPECT_FALSE(image.Object().IsActive()) << "what comes now is too late";

  const engine::Ref<SplitAlphaImage> widget(&image);
  ask("mist");
  // Unlike ShowNothing, hiding keeps the request: mist is still put into the image, but doesn't
  // make it visible. Show then finds it there.
  Hide(widget);
  game.Rest();
  EXPECT_FALSE(image.Object().IsActive()) << "whoever hides it meanwhile doesn't want to see it";
  Show(widget);
  EXPECT_EQ(image.GetSprite()->Name(), "mist");

  const engine::Ref<engine::Sprite> mist = image.GetSprite();
  ask("rain");
  // A sprite set by hand counts as the latest wish too, so rain comes too late.
  SetSprite(widget, mist);
  game.Rest();
  EXPECT_EQ(image.GetSprite()->Name(), "mist");
}

TEST_F(LoadedPictures, ARowNeverShowsWhatItShowedBefore) {
  auto& image = Make<SplitAlphaImage>("image");
  // Gives whether the image is visible right after the call, before anything can finish loading.
  const auto ask = [&image](const char* name) {
    ShowRowPicture(&image, AssetPath(std::string("xor/one/icon/") + name));
    return image.Object().IsActive();
  };
  EXPECT_FALSE(ask("star"));
  game.Rest();
  EXPECT_TRUE(ask("star"));
  // Star was visible until now. The row hides it while moon loads, as a reused row would otherwise
  // show the picture of another entry.
  EXPECT_FALSE(ask("moon"));
  game.Rest();
  EXPECT_TRUE(ask("moon"));
  EXPECT_EQ(image.GetSprite()->Name(), "moon");
}

TEST_F(LoadedPictures, InAFolderEachPictureHasItsOwnTransparency) {
  std::string found;
  for (const char* name : {"sun", "cloud"}) {
    // This form has no widget and hands both pictures to the callback. For cloud the transparency
    // is null, although it was asked for with true: in a folder, a missing partner doesn't hold
    // back the answer.
    LoadSupportUtility::LoadSprite(*game.loader, AssetPath(std::string("xor/dir/icons/sky/") + name), true,
                                   {game.loader.Get(), [&found](engine::Sprite* sprite, engine::Texture* alpha) {
                                      found += sprite->Name() + (alpha ? "+" + alpha->Name() : "") + "; ";
                                    }});
    game.Rest();
  }
  EXPECT_EQ(found, "sun+sun__a; cloud; ");
}

TEST_F(LoadedPictures, AnAtlasGivesItsSpritesByName) {
  auto& image = Make<SplitAlphaImage>("image");
  LoadSupportUtility::LoadSpriteFromAtlas(*game.loader, image, "marks", "new");
  // With an empty name the callback gets a null sprite before the call returns, so done is 1
  // without a Rest().
  LoadSupportUtility::LoadSpriteFromAtlas(*game.loader, "marks", "", AssetLoadFlag::None,
                                          {game.loader.Get(), [this](engine::Sprite* sprite, engine::Texture*) {
                                             EXPECT_FALSE(sprite);
                                             done++;
                                           }});
  EXPECT_EQ(done, 1) << "nothing is loaded without a name";
  game.Rest();
  EXPECT_EQ(image.GetSprite()->Name(), "new");
}

TEST_F(LoadedPictures, ACutinWaitsForBothItsPictures) {
  auto& image = Make<SplitAlphaRawImage>("image");
  // The number is padded to nine digits, so 1 becomes card_cutin_000000001. While the pictures
  // load, the component is disabled, not its object.
  LoadSupportUtility::LoadCardCutinWithAlpha(*game.loader, image, 1, false, Rarity::N, Count());
  EXPECT_FALSE(image.IsEnabled());
  game.Rest();
  EXPECT_TRUE(image.IsEnabled());
  EXPECT_EQ(image.GetAlphaTexture()->Name(), "card_cutin_000000001_a");
  EXPECT_EQ(done, 1);
  // The second cut-in has no "_a" file. It is shown and counted all the same.
  LoadSupportUtility::LoadCardCutinWithAlpha(*game.loader, image, 2, false, Rarity::N, Count());
  game.Rest();
  EXPECT_EQ(image.GetTexture()->Name(), "card_cutin_000000002") << "without a second one";
  EXPECT_EQ(done, 2);
}

TEST_F(LoadedPictures, TextsAreHandedOverOnce) {
  std::string lines;
  // The first callback gets one line at a time and reads its first field; the second comes once
  // after them and tells whether the file was there. So "one,1" and "two,2" give "one two end".
  LoadSupportUtility::LoadCsv(*game.loader, "chara_reaction", "lines",
                              {game.loader.Get(),
                               [&lines](CsvReader line) {
                                 std::string word;
                                 line.Read(word);
                                 lines += word + " ";
                               }},
                              {game.loader.Get(), [&lines](bool isThere) { lines += isThere ? "end" : "nothing"; }});
  game.Rest();
  EXPECT_EQ(lines, "one two end");
  // Once the lines are handed over, the loader must not keep the text.
  EXPECT_FALSE(game.loader->Get<TextAsset>(AssetPath("xor/one/chara_reaction/lines"))) << "still held";
}

} // namespace
