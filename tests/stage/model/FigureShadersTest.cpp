#include "engine/draw/Properties.h"
#include "engine/draw/Shader.h"
#include "tests/engine/draw/Studio.h"

namespace engine {
namespace {

// All shaders of characters, as materials and the player's quality switch them.
TEST_F(Studio, FiguresAreDrawnByEachOfTheirShaders) {
  for (const auto& [name, keyword, hasOutline] : {std::tuple{"Figure", "", true},
                                                  {"Figure", "_MATCAP_HIGHLIGHT", true},
                                                  {"Figure", "_MATCAP_HIGHLIGHT_UV2", true},
                                                  {"Figure", "QUALITY_LOW", true},
                                                  {"FigureNoZShift", "", true},
                                                  {"FigureNoOutline", "", false},
                                                  {"FigureNoOutlineNoZShift", "", false}}) {
    Material material("Quorin/Chara/" + std::string(name));
    if (*keyword) material.SetKeyword(PropertyId(keyword), true);
    MeshRenderer& square = Place(Mesh::Square(), &material);
    EXPECT_GT(Center().g, 150) << name << ' ' << keyword; // what is broken is violet
    EXPECT_EQ(material.GetShader().FindPass("Outline") >= 0, hasOutline) << name;
    square.Object().SetActive(false);
  }
}

TEST_F(Studio, FadingFiguresLeaveOutMoreAndMorePixels) {
  Material material("Quorin/Chara/Figure");
  Place(Mesh::Square(), &material);
  for (const auto& [alpha, count] : std::map<float, int>{{0.0f, 0}, {0.25f, 4}, {0.5f, 8}, {1.0f, 16}}) {
    material.SetFloat(PropertyId("_Alpha"), alpha);
    world.Frame();
    const Picture picture = GraphicsContext::Current().ReadScreen();
    int drawn = 0;
    for (int i = 0; i < 16; i++) drawn += picture.At(16 + i % 4, 16 + i / 4) != Black;
    EXPECT_EQ(drawn, count) << alpha;
  }
}

} // namespace
} // namespace engine
