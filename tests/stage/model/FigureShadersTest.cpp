/*
 * Draws a square with the shaders of characters and judges the pixels. One test goes through
 * shaders and keywords and looks at the color in the center, the other counts how many pixels
 * remain as a figure fades. DrawnAt only reads the screen, so a frame must be drawn after each
 * change.
 */
#include "engine/draw/Properties.h"
#include "engine/draw/Shader.h"
#include "tests/engine/draw/Studio.h"

namespace engine {
namespace {

struct FigureShadersTest : Studio {
  // Of the 16 pixels around that place of the screen.
  static int DrawnAt(int x, int y = 20) {
    const Picture picture = GraphicsContext::Current().ReadScreen();
    int drawn = 0;
    // i runs through a block of 4 by 4, row by row: for x = 20 the columns are 18 to 21.
    for (int i = 0; i < 16; i++) drawn += picture.At(x - 2 + i % 4, y - 2 + i / 4) != Black;
    return drawn;
  }
};

// All shaders of characters, as materials and the player's quality switch them.
TEST_F(FigureShadersTest, FiguresAreDrawnByEachOfTheirShaders) {
  for (const auto& [name, keyword, hasOutline] : {std::tuple{"Figure", "", true},
                                                  {"Figure", "_MATCAP_HIGHLIGHT", true},
                                                  {"Figure", "_MATCAP_HIGHLIGHT_UV2", true},
                                                  {"Figure", "QUALITY_LOW", true},
                                                  {"Figure", "NO_MATCAP", true},
                                                  {"Figure", "CLOTHES", true},
                                                  {"Figure", "HAIR", true},
                                                  {"FigureNoZShift", "", true},
                                                  {"FigureNoOutline", "", false},
                                                  {"FigureNoOutlineNoZShift", "", false}}) {
    Material material("Quorin/Chara/" + std::string(name));
    // An empty keyword stands for the plain shader, and none is switched on.
    if (*keyword) material.SetKeyword(PropertyId(keyword), true);
    MeshRenderer& square = Place(Mesh::Square(), &material);
    EXPECT_GT(Center().g, 150) << name << ' ' << keyword; // what is broken is violet
    EXPECT_EQ(material.GetShader().FindPass("Outline") >= 0, hasOutline) << name;
    // The material ends with this round of the loop, so its square must not be drawn again, nor
    // cover the next one.
    square.Object().SetActive(false);
  }
}

TEST_F(FigureShadersTest, FadingFiguresLeaveOutMoreAndMorePixels) {
  Material material("Quorin/Chara/Figure");
  Place(Mesh::Square(), &material);
  // Fading leaves out whole pixels, so alpha is the share of the 16 that remains: 0.25 keeps 4 and
  // 0.5 keeps 8.
  for (const auto& [alpha, count] : std::map<float, int>{{0.0f, 0}, {0.25f, 4}, {0.5f, 8}, {1.0f, 16}}) {
    material.SetFloat(PropertyId("_Alpha"), alpha);
    world.Frame();
    EXPECT_EQ(DrawnAt(20), count) << alpha;
  }
}

} // namespace
} // namespace engine
