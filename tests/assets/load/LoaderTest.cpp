/*
 * Loads pictures, templates and scenes the way a game does, from bundles packed for the test and
 * served on this machine. The fixture packs the content, starts a game on it and loads both
 * manifests before a test body runs. Callbacks append to a string or raise a count, so one
 * comparison checks both what arrived and in which order. Loads advance with the frames that
 * `game.Rest()` and `game.Reaches()` run, and the tests that watch for leaks end with
 * `ExpectNothingLeft()`.
 */
#include "LoadingGame.h"
#include "assets/load/SingleAssetLoader.h"
#include "core/objects/InstantiateManager.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"

namespace {

std::string Square() {
  return engine::Picture{2, 2, std::vector<engine::Color32>(4, {1, 2, 3, 255})}.EncodePng();
}

// Keys are paths below the content folder, with their endings. The tests ask without the ending,
// so "xor/one/icon/star" finds star.png. star has a companion star__a that arrives as its alpha
// texture; moon has none.
const BundleServer::Content loaderContent = {
    {"xor/one/icon/star.png", Square()},
    {"xor/one/icon/star__a.png", Square()},
    {"xor/one/icon/moon.png", Square()},
    {"xor/one/ui/button.template.json", R"({"name": "button"})"},
    {"xor/one/scene/hall.scene.json", R"({"name": "hall", "children": [{"name": "door"}]})"},
};

class LoaderTest : public testing::Test {
 protected:
  LoaderTest() { game.Begin(); }

  // The order matters: server packs into folder.path and game takes its addresses from server.
  // They are built in this order and destroyed in reverse.
  StorageFolder folder;
  BundleServer server{folder.path, loaderContent};
  LoadingGame game{server};
};

TEST_F(LoaderTest, OnlyTheLatestPictureIsShown) {
  auto& loader = game.main->Add<SingleAssetLoader>();
  std::string told;
  const auto show = [&](const std::string& as) {
    return SingleAssetLoader::CompleteSpriteCallback(
        &loader, [&told, as](engine::Sprite* sprite, engine::Texture* alpha) {
          told += as + " " + (sprite ? sprite->Name() : "nothing") + (alpha ? "+" + alpha->Name() : "") + "; ";
        });
  };
  // The cancel callback asks again for the path that was just dropped. That request must lose to
  // the newer one, so "refused" does not turn up in the expected text.
  const SingleAssetLoader::CancelCallback cancelled(&loader, [&](const AssetPath& path) {
    told += "no " + path.bundle.ToString() + "; ";
    loader.LoadSprite(path, AssetLoadFlag::None, show("refused"));
  });
  const AssetPath star("xor/one/icon/star"), moon("xor/one/icon/moon");
  loader.Load<engine::Sprite>(star); // without its transparency
  game.Rest();
  loader.LoadSprite(moon, AssetLoadFlag::None, show("first"), cancelled);
  // star is already held alone, so LoadAllAssets has to fetch star__a on top of it.
  loader.LoadSprite(star, AssetLoadFlag::LoadAllAssets, show("second"), cancelled);
  EXPECT_TRUE(loader.isRunning());
  game.Rest();
  EXPECT_FALSE(loader.isRunning());
  EXPECT_EQ(told, "no moon; second star+star__a; ");

  told.clear();
  // No frame passes before the check. A picture still held and a path that was not packed are both
  // answered within the call, the latter with a null sprite.
  loader.LoadSprite(moon, AssetLoadFlag::None, show("held"));
  loader.LoadSprite(AssetPath("xor/one/icon/sun"), AssetLoadFlag::None, show("missing"));
  EXPECT_EQ(told, "held moon; missing nothing; ");
}

TEST_F(LoaderTest, NothingArrivesOnceThePooledObjectWasReturned) {
  auto& pictures = game.main->Add<SingleAssetLoader>();
  std::string told;
  const auto load = [&] {
    game.loader->Load<engine::Sprite>(AssetPath("xor/one/icon/star"), AssetLoadFlag::None,
                                      {&pictures, [&] { told += "star; "; }});
    pictures.LoadSprite(AssetPath("xor/one/icon/moon"), AssetLoadFlag::None,
                        {&pictures, [&](engine::Sprite*, engine::Texture*) { told += "moon; "; }});
  };
  load();
  for (auto* worker : game.main->GetAllBelow<IWorksForUser>()) worker->OnUseEnded();
  // The loader sits on an object created apart from main, so it has to be told separately.
  game.loader->OnUseEnded();
  game.Rest();
  EXPECT_EQ(told, "");
  // The same objects must work again after their return, as the next user of the pool gets them.
  load();
  game.Rest();
  EXPECT_NE(told, "");
}

TEST_F(LoaderTest, MakesACopyWhenItsTurnComes) {
  game.main->Add<InstantiateManager>();
  std::string told;
  const auto note = [&](const char* what) {
    // AssetLoadManager::current is the load whose callback is running, so GetAsset gives the
    // template in the first note and the clone in the second.
    return engine::Callback<void()>(game.loader.Get(), [&told, what] {
      told += what + AssetLoadManager::current->GetAsset<engine::SceneObject>()->Name() + "; ";
    });
  };
  const auto load = game.loader->LoadAndInstantiate<engine::SceneObject>(
      AssetPath("xor/one/ui/button"), game.main, 3, AssetLoadFlag::None, note("loaded "), note("made "));
  game.Rest();
  EXPECT_EQ(told, "loaded button; made button(Clone); ");
  EXPECT_EQ(load->instantiatedObject->Parent(), game.main);
  EXPECT_EQ(load->instantiatedObject->Layer(), 3);
  game.ExpectNothingLeft();
}

TEST_F(LoaderTest, ALoadEndsWithoutTheCopyThatNobodyMakes) {
  auto& copies = game.main->Add<InstantiateManager>();
  const auto load = game.loader->LoadAndInstantiate<engine::SceneObject>(AssetPath("xor/one/ui/button"));
  // Stops between the two halves of the load: the copy is requested but not yet made. Cancel then
  // reports the one request it dropped.
  ASSERT_TRUE(game.Reaches([&] { return copies.isRequesting(); }));
  EXPECT_EQ(copies.Cancel(game.loader.Get()), 1);
  game.Rest();
  EXPECT_FALSE(game.loader->isLoading());
  EXPECT_FALSE(load->instantiatedObject);
  game.ExpectNothingLeft();
}

TEST_F(LoaderTest, OpensScenes) {
  int opened = 0;
  const engine::Callback<void()> count(game.loader.Get(), [&] {
    opened++;
    EXPECT_FALSE(game.loader->isLoading());
  });
  game.loader->LoadScene(AssetPath("xor/one/scene/hall"), true, count, true);
  // cellar was not packed. It ends in a log entry and leaves `opened` at 1.
  game.loader->LoadScene(AssetPath("xor/one/scene/cellar"), true, count);
  EXPECT_TRUE(game.Reaches([&] { return !game.loader->isLoading() && opened > 0; }));
  EXPECT_EQ(opened, 1);
  // door is a child of hall in the file but becomes a root of the opened scene.
  EXPECT_TRUE(game.world.ActiveScene().FindRoot("door"));
  EXPECT_TRUE(game.log.Has("cellar can't be opened"));
  game.ExpectNothingLeft();
}

} // namespace
