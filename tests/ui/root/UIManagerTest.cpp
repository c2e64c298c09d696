/*
 * Loads pictures from the test's own server: a good answer hands the callback a texture, noted by
 * its width 3, and a failed one a null pointer, noted as 0.
 */
#include "engine/draw/Picture.h"
#include "tests/net/NetworkTest.h"
#include "ui/root/UIManager.h"

using UIManagerTest = NetworkTest;

TEST_F(UIManagerTest, FetchesPictures) {
  const std::string png = engine::Picture{3, 2, std::vector<engine::Color32>(6)}.EncodePng();
  answer = [&](const Asked& asked) { return asked.path == "/a.png" ? Reply(png) : Reply("", "", "404 Gone"); };
  std::vector<int> widths;
  UIManager& ui = engine::SceneObject::Create("UI").Add<UIManager>();
  for (const char* path : {"/a.png", "/b.png"}) {
    ui.LoadTextureFromURL(server.Address(path), {&ui, [&](const std::shared_ptr<engine::Texture>& texture) {
                                                   widths.push_back(texture ? texture->Width() : 0);
                                                 }});
    // Waiting for one more entry before the next load keeps the widths in the order of the paths.
    ASSERT_TRUE(Reaches([&, wanted = widths.size() + 1] { return widths.size() == wanted; }));
  }
  EXPECT_THAT(widths, testing::ElementsAre(3, 0));
}
