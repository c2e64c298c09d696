#include <gtest/gtest.h>

#include "CanvasStudio.h"

namespace engine {
namespace {

// Shows its text without the tags that are its own.
class TaggedText : public Text {
 public:
  std::string ShownText() const override { return GetText().substr(GetText().find(':') + 1); }
  using Text::OnPopulateMesh;
  COMPONENT(TaggedText, Text)
};

TEST_F(CanvasStudio, TextHasAQuadForEachUnitThatItShows) {
  auto& text = Add<TaggedText>({0, 0, 200, 50});
  text.SetText("own tag:a<b>b</b>c\nd");
  UiMesh mesh;
  text.OnPopulateMesh(mesh);
  std::string drawn;
  for (size_t i = 0; i < mesh.Vertices().size(); i += 4) {
    drawn += mesh.Vertices()[i].position != mesh.Vertices()[i + 2].position ? 'x' : '.';
  }
  EXPECT_EQ(drawn, "x...x....x.x"); // tags and line feeds have one without size

  // Measuring, also of another text, leaves alone what was built.
  const size_t built = text.BuiltLayout().Characters().size();
  auto& same = Add<Text>({0, 0, 200, 50});
  same.SetText("a<b>b</b>c\nd");
  EXPECT_EQ(text.PreferredWidth(), same.PreferredWidth());
  EXPECT_EQ(text.BuiltLayout().Characters().size(), built);
}

} // namespace
} // namespace engine
