/*
 * Tests how shader text turns into something that draws. Most cases add a shader, put its material
 * on a mesh in the Studio fixture and read the pixels of the next frame. The last case works
 * without a screen: it hands texts to the parser with a lookup function of its own and compares
 * what is logged.
 */
#include "Studio.h"
#include "engine/draw/Shader.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

// Ends with a line break, so that the directive appended to it begins a line of its own.
constexpr std::string_view vertexStage = "#vertex\nvoid main() { gl_Position = ToClip(WorldPosition()); }\n";

TEST_F(Studio, BrokenShaderIsNamedWithItsLineAndSeen) {
  Material broken(&Shader::Add("Stage/Broken", std::string(vertexStage) + R"(#fragment

void main() {
  result = vec4(misspelt);
})"));
  Place(Mesh::Square(), &broken);
  EXPECT_FALSE(broken.GetShader().IsSupported());
  EXPECT_TRUE(log.Has("Stage/Broken")) << log.entries;
  EXPECT_TRUE(log.Has(":6(")) << log.entries;
  // Without this the second half would prove nothing, and the fixture's destructor would fail,
  // since it expects an empty log.
  log.entries.clear();
  EXPECT_EQ(Center(), Violet); // and it is told only once
}

TEST_F(Studio, KeywordsChooseVariants) {
  static const int mine = PropertyId("MINE"), everybodys = PropertyId("EVERYBODYS");
  Material material(&Shader::Add("Variants", "#keywords MINE EVERYBODYS\n" + std::string(vertexStage) + R"(#fragment
void main() { result = vec4(MINE, EVERYBODYS, 0, 1); })"));
  Place(Mesh::Square(), &material);
  // A keyword reads as 0 or 1 in the shader, so none set gives (0, 0, 0).
  EXPECT_EQ(Center(), Black);
  material.SetKeyword(mine, true);
  EXPECT_EQ(Center(), Red);
  // Global and material keywords add up: both at 1 give yellow.
  GlobalKeywords().Set(everybodys, true);
  EXPECT_EQ(Center(), Color32(255, 255, 0));
  EXPECT_TRUE(material.GetShader().IsSupported());
  material.SetKeyword(mine, false);
  EXPECT_EQ(Center(), Green);
  // The global keywords don't belong to the fixture, so the test takes its own back.
  GlobalKeywords().Set(everybodys, false);
}

TEST_F(Studio, PassesDrawInTurnWithTheirStates) {
  Material material(&Shader::Add("Outlined", R"(
#property Width 0.5
#queue 2100
uniform float Width;
#pass Outline
#cull Front
#vertex
void main() { gl_Position = ToClip(WorldPosition() * (1.0 + Width)); }
#fragment
void main() { result = vec4(0, 0, 1, 1); }
#pass Base
#blend One One
#vertex
void main() { gl_Position = ToClip(WorldPosition()); }
#fragment
void main() { result = vec4(1, 0, 0, 1); }
)"));
  EXPECT_EQ(material.Queue(), 2100);
  EXPECT_EQ(material.GetFloat(PropertyId("Width")), 0.5f);
  EXPECT_EQ(material.GetShader().FindPass("Base"), 1);
  EXPECT_EQ(material.GetShader().FindPass("Shadow"), -1);
  Place(Mesh::Cube(), &material);
  // Base adds its red to the blue that Outline has left there, hence the order of the passes
  // matters.
  EXPECT_EQ(Center(), Color32(255, 0, 255));
  // The outline reaches 1.5 times as far as the cube: at size 2 a cube of one unit ends at pixel
  // 10, its outline at pixel 5.
  EXPECT_EQ(Pixel(7, 20), Blue);
}

TEST_F(Studio, ShadersAreFoundInTheirFolder) {
  std::string folder = testing::TempDir() + "shaders";
  ASSERT_TRUE(WriteFile(folder + "/Green.glsl", "vec4 Green() { return vec4(0, 1, 0, 1); }"));
  // The include is found from the root of the folder, though the shader itself lies in Stage.
  ASSERT_TRUE(WriteFile(folder + "/Stage/Grass.glsl", "#include Green\n" + std::string(vertexStage) +
                                                          "#fragment\nvoid main() { result = Green(); }"));
  Shader::SetFolder(folder);
  Material material("Stage/Grass");
  Place(Mesh::Square(), &material);
  EXPECT_EQ(Center(), Green);
  // This path would lead back to the Green.glsl written above, so null means that the name is
  // refused, not that the file is absent.
  EXPECT_EQ(Shader::Find("../shaders/Green"), nullptr);
  Shader::SetFolder("content/shaders");
  DeleteFolder(folder);
}

TEST(ShaderSource, TellsWhatItCantUnderstandAndIncludesOthers) {
  LogCapture log;
  auto find = [](std::string_view name) -> std::optional<std::string> {
    if (name == "Fog") return "float fog;\n";
    if (name == "Endless") return "#include Endless\n";
    return std::nullopt;
  };
  // The complaint is a part of the expected message; where it is empty, nothing may be logged.
  struct Case {
    std::string_view text, complaint;
  } cases[] = {
      {"#include Fog", ""},
      {"#include Smoke", "line 1: can't include \"Smoke\""},
      {"#include Endless", "can't include \"Endless\""},
      {"#if 1\n#endif\n#define A", ""},
      {"\n#queue soon", "line 2: a queue is a number"},
      {"#blend Alpha\n#blend One Zero\n#blend One Zero One One", ""},
      {"#blend One Two", "#blend takes"},
      {"#depth Sometimes", "no such depth test"},
      {"#cull", "#cull says nothing"},
  };
  for (const Case& test : cases) {
    log.entries.clear();
    ShaderSource source = ShaderSource::Read("Test", test.text, find);
    // Even a text that is complained about yields one pass.
    EXPECT_EQ(source.passes.size(), 1u);
    EXPECT_EQ(log.entries.empty(), test.complaint.empty()) << test.text << '\n' << log.entries;
    EXPECT_TRUE(log.Has(test.complaint)) << log.entries;
  }
  EXPECT_NE(ShaderSource::Read("Test", "#include Fog", find).passes[0].fragmentText.find("float fog"),
            std::string::npos);
}

} // namespace
} // namespace engine
