#include "engine/base/LogCapture.h"
#include "engine/objects/Asset.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/objects/Template.h"
#include "engine/objects/World.h"

using namespace engine;

namespace {

enum class Side { Left, Right };
ENUM_NAMES(Side, Left, Right)

struct Picture : Asset {};

class Label : public Component {
 public:
  std::string text;
  Side side = Side::Left;
  Ref<Picture> picture;
  COMPONENT(Label, Component, text, side, picture)
};

class Abstract : public Component {
 public:
  virtual void Open() = 0;
  COMPONENT(Abstract, Component)
};

struct Clickable {
  virtual ~Clickable() = default;
  int clicks = 0;
};

class Forgetful : public Component {
 public:
  void Needs(TemplateNeeds& needs) {
    needs.Child("kept");
    missing->text = "no label";
  }
  COMPONENT(Forgetful, Component)

 private:
  Ref<Label> missing;
};

class Window;
class Row : public Clickable, public Component { // the component does not lie where the object begins
 public:
  Ref<Label> label;
  Ref<Window> window;
  COMPONENT_CLASS(Row, Component)
};

struct Frame {
  Ref<SceneObject> background;
  DESCRIBE(Frame, background)
};

class Window : public Component {
 public:
  Ref<Label> title;
  std::vector<Ref<Row>> rows;
  Ref<Abstract> content;
  Frame frame;
  int32_t size = 3;

  void Needs(TemplateNeeds& needs) {
    title->text = "title";
    needs.Child("Disable");
    needs.Child<Label>("Close").text = "Close";
    needs.Beside<Label>().text = "beside";
    needs.List(rows, 2);
  }
  COMPONENT(Window, Component, title, rows, content, frame, size)
};
COMPONENT_FIELDS(Row, label, window)

const char* const windowJson = R"({
  "name": "Window",
  "position": [0, 10, 0],
  "rotation": [0, 90, 0],
  "components": [
    {
      "class": "Window",
      "fields": {"title": "Frame/Text#1", "rows": ["Row[1]", "Row"], "frame": {"background": "."}}
    }
  ],
  "children": [
    {
      "name": "Frame",
      "active": false,
      "layer": 5,
      "children": [
        {
          "name": "Text",
          "components": [
            {"class": "Label", "fields": {"side": "Right", "picture": "ui/ok"}},
            {"class": "Label", "enabled": false, "fields": {"text": "second"}}
          ]
        }
      ]
    },
    {"name": "Row", "components": [{"class": "Row", "fields": {}}]},
    {"name": "Row", "components": [{"class": "Row", "fields": {"window": "."}}]}
  ]
}
)";

} // namespace

TEST(Template, IsReadWithItsReferencesAndWrittenTheSame) {
  Picture picture;
  picture.SetName("ui/ok");
  auto findAsset = [&](std::string_view name, const Type& reference) {
    return name == "ui/ok" && reference.fits(&picture) ? &picture : nullptr;
  };
  std::vector<std::string> errors;
  auto made = TemplateFromJson(windowJson, findAsset, &errors);
  EXPECT_THAT(errors, testing::IsEmpty());
  EXPECT_EQ(TemplateToJson(*made), windowJson);

  World world;
  SceneObject& clone = SceneObject::Clone(*made);
  Window& window = *clone.Get<Window>();
  EXPECT_EQ(window.title->text, "second");
  EXPECT_EQ(window.title->Object().Layer(), 5);
  EXPECT_EQ(window.rows[0]->window, Ref<Window>(&window));
  EXPECT_EQ(window.frame.background, Ref<SceneObject>(&clone));
  EXPECT_EQ(clone.GetBelow<Label>(true)->picture, Ref<Picture>(&picture));
}

TEST(Template, ABadPartLosesNothingElse) {
  std::vector<std::string> errors;
  auto made = TemplateFromJson(R"({"name": "Top", "layer": "x", "colour": 1, "children": [
    {"name": "Inner", "components": [{"class": "Label", "fields": {"side": "Up", "size": 1, "text": "kept"}},
      {"class": "Nothing"}, {"class": "Abstract"}, {"class": "Window", "fields": {"title": "Top", "size": 7}, "x": 1}]},
    3]})",
                               {}, &errors);
  ASSERT_TRUE(made);
  EXPECT_EQ(made->GetBelow<Label>()->text, "kept");
  EXPECT_EQ(made->GetBelow<Window>()->size, 7);
  EXPECT_EQ(made->ChildCount(), 2u);
  using testing::StartsWith;
  EXPECT_THAT(
      errors,
      testing::ElementsAre(
          StartsWith("Top.layer: a whole number is expected (line 1, column 26)"), "Top: there is no field 'colour'",
          "Top/Inner: there is no component class 'Nothing'", "Top/Inner: there is no component class 'Abstract'",
          "Top/Inner, Window: 'x' belongs among its fields", "Top/: an object is expected",
          StartsWith("Inner, Label.side: the enumeration has no such member (line 2"),
          "Inner, Label: there is no field 'size'", "Inner, Window.title: there is no 'Top' that fits"));

  errors.clear();
  EXPECT_FALSE(TemplateFromJson("{\"name\": ", {}, &errors));
  EXPECT_EQ(errors.size(), 1u);
}

TEST(MakeTemplate, MakesWhatTheDescriptionAndTheCodeNeed) {
  std::unique_ptr<SceneObject> made = MakeTemplate<Window>();
  Window& window = *made->Get<Window>();
  EXPECT_EQ(made->Name(), "Window");
  EXPECT_EQ(made->FindChild("title")->Get<Label>(), window.title.Get());
  EXPECT_EQ(window.title->text, "title");
  EXPECT_EQ(window.frame.background.Get(), made->FindChild("background"));
  EXPECT_FALSE(window.content);
  EXPECT_TRUE(made->FindChild("Disable"));
  EXPECT_EQ(made->FindChild("Close")->Get<Label>()->text, "Close");
  EXPECT_EQ(made->Get<Label>()->text, "beside");
  ASSERT_EQ(window.rows.size(), 2u);
  EXPECT_EQ(window.rows[1]->Name(), "rows2");
  EXPECT_TRUE(window.rows[1]->label);
  EXPECT_FALSE(window.rows[1]->window); // a window inside a window would need the next one
}

TEST(MakeTemplate, AFailingNeedLosesNothingElse) {
  LogCapture log;
  std::unique_ptr<SceneObject> made = MakeTemplate<Forgetful>();
  EXPECT_TRUE(made->FindChild("kept"));
  EXPECT_TRUE(log.Has("Forgetful: "));
}
