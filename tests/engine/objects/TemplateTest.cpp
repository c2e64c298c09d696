/*
 * Reads object templates from JSON, writes them back, copies fields between components and builds
 * templates straight from component classes. The components declared first are the material: their
 * COMPONENT lines name the fields that the reader, the writer and MakeTemplate work on, and a
 * Needs method asks for what the fields alone do not tell. A bad part does not end the work: the
 * reader puts it into a list of errors, while building and registering classes write to the log,
 * and the tests look into both.
 */
#include <atomic>
#include <future>

#include "engine/math/Curve.h"
#include "engine/math/Gradient.h"
#include "engine/math/Rect.h"
#include "engine/objects/Asset.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/objects/Template.h"
#include "engine/objects/World.h"
#include "tests/LogCapture.h"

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

// What designers shape.
class Motion : public Label {
 public:
  Curve way;
  Gradient colors;
  Rect area;
  COMPONENT(Motion, Label, way, colors, area)
};

// It cannot be constructed. The reader therefore reports it like an unknown class, and
// MakeTemplate leaves Window::content empty.
class Abstract : public Component {
 public:
  virtual void Open() = 0;
  COMPONENT(Abstract, Component)
};

struct Clickable {
  virtual ~Clickable() = default;
  int clicks = 0;
};

// The reference is not named in the COMPONENT line, so nothing fills it and its use in Needs
// fails. The child is asked for before that, which lets a test see that earlier needs survive the
// failure.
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

class List : public Component {
 public:
  Ref<SceneObject> row;
  COMPONENT(List, Component, row)
};

// Row and Window refer to each other. Row therefore only declares its class inside its body, and
// COMPONENT_FIELDS lists its fields once Window is complete.
class Window;
class Row : public Clickable, public Component { // the component does not lie where the object begins
 public:
  Ref<Label> label;
  Ref<Window> window;
  COMPONENT_CLASS(Row, Component)
};

// Not a component but a described part of one: its field is a nested object in the JSON, and
// MakeTemplate fills the reference inside it too.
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
  Ref<List> list;

  // Counts on the described references being filled already: both the title and the row of the
  // list are used here without a check.
  void Needs(TemplateNeeds& needs) {
    title->text = "title";
    needs.Child("Disable");
    needs.Child<Label>("Close").text = "Close";
    needs.Beside<Label>().text = "beside";
    needs.List(rows, 2);
    // The row is a bare object, as its field asks for no component. This puts a Row on it, whose
    // own label must then be filled as well.
    needs.On<Row>(*list->row);
  }
  COMPONENT(Window, Component, title, rows, content, frame, size, list)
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

// Paths start at the top of the template, even for a field further down: the "." in the second Row
// means the Window object. Numbers count from 0, so "Row[1]" is the second child called Row and
// "Frame/Text#1" the second Label on Text, the one whose text is "second".
TEST(Template, IsReadWithItsReferencesAndWrittenTheSame) {
  Picture picture;
  picture.SetName("ui/ok");
  // Gives the asset only if the field's type can hold it, since a name alone does not tell what
  // kind is wanted.
  auto findAsset = [&](std::string_view name, const Type& reference) {
    return name == "ui/ok" && reference.fits(&picture) ? &picture : nullptr;
  };
  std::vector<std::string> errors;
  auto made = TemplateFromJson(windowJson, findAsset, &errors);
  EXPECT_THAT(errors, testing::IsEmpty());
  // Compared letter by letter, so windowJson has to keep the writer's layout and order. It also
  // shows that defaults are left out: size is 3 and appears nowhere.
  EXPECT_EQ(TemplateToJson(*made), windowJson);

  World world;
  // References within the template must lead to the parts of the clone, while the picture stays
  // the one shared asset.
  SceneObject& clone = SceneObject::Clone(*made);
  Window& window = *clone.Get<Window>();
  EXPECT_EQ(window.title->text, "second");
  // Text names no layer of its own and takes the 5 from Frame above it.
  EXPECT_EQ(window.title->Object().Layer(), 5);
  EXPECT_EQ(window.rows[0]->window, Ref<Window>(&window));
  EXPECT_EQ(window.frame.background, Ref<SceneObject>(&clone));
  EXPECT_EQ(clone.GetBelow<Label>(true)->picture, Ref<Picture>(&picture));
}

TEST(Template, HoldsCurvesGradientsAndRectangles) {
  const std::string json = R"({
  "name": "Motion",
  "components": [
    {
      "class": "Motion",
      "fields": {
        "side": "Right",
        "way": {"keys": [{"time": 0, "value": 1, "inTangent": 0, "outTangent": 2}], "before": "Clamp", "after": "Loop"},
        "colors": {"colorKeys": [{"color": [1, 0, 0, 1], "time": 0.5}], "alphaKeys": [], "mode": "Fixed"},
        "area": {"x": 1, "y": 2, "width": 3, "height": 4}
      }
    }
  ]
}
)";
  std::vector<std::string> errors;
  auto made = TemplateFromJson(json, {}, &errors);
  EXPECT_THAT(errors, testing::IsEmpty());
  // The JSON above is laid out more tightly than the writer does it. Without blanks and line ends,
  // only content and order are compared.
  auto strip = [](std::string text) {
    std::erase_if(text, [](char c) { return c == ' ' || c == '\n'; });
    return text;
  };
  EXPECT_EQ(strip(TemplateToJson(*made)), strip(json));
  Motion& motion = *made->Get<Motion>();
  EXPECT_EQ(motion.way.after, CurveWrap::Loop);
  EXPECT_EQ(motion.area, (Rect{1, 2, 3, 4}));
}

TEST(ComponentClass, NamesTheNearestDescribedBase) {
  EXPECT_TRUE((std::is_same_v<describing::NearestBase<Motion>, Label>)); // a COMPONENT line must not skip it
  // Clickable comes first among the bases of Row but is not described, so it must be passed over.
  EXPECT_TRUE((std::is_same_v<describing::NearestBase<Row>, Component>));
}

TEST(ComponentClass, OfANameThatIsTakenIsRefused) {
  EXPECT_THAT(ComponentClass::Refused(), testing::IsEmpty()) << "give these classes names of their own";
  LogCapture log;
  // The first class keeps the name, and the message has to name both source files so that the
  // clash can be found.
  describing::ClassRegistration twin("Label", &Window::StaticClass, "OtherLabel.h");
  EXPECT_TRUE(log.Has("called Label")) << log.entries;
  EXPECT_TRUE(log.Has("TemplateTest.cpp"));
  EXPECT_TRUE(log.Has("OtherLabel.h"));
  EXPECT_EQ(ComponentClass::Find("Label"), &Label::StaticClass());
  // The list outlives this test. Left filled, it would fail the first check when the tests are
  // repeated in one process.
  ComponentClass::Refused().clear();
}

// Templates are read beside the game. Two classes with one number are taken for each other.
TEST(ComponentClass, HasItsOwnNumberWhicheverThreadAsksFirst) {
  std::atomic<int> asking = 0;
  const auto ask = [&asking] {
    std::vector<uint32_t> numbers;
    for (int round = 1; round <= 200; round++) {
      // Each thread adds one per round, so round 3 starts when the count reaches 6. The faster
      // thread may already have added for the next round when the other looks, which is why the
      // wait asks for "less than" and not for an exact count.
      asking++;
      while (asking < 2 * round) continue; // both at the same moment
      numbers.push_back(describing::NextClassId());
    }
    return numbers;
  };
  // It has to be a thread of its own: put off until get(), it would leave the call below waiting
  // forever for a second one.
  std::future<std::vector<uint32_t>> others = std::async(std::launch::async, ask);
  std::vector<uint32_t> numbers = ask();
  std::ranges::copy(others.get(), std::back_inserter(numbers));
  std::ranges::sort(numbers);
  // Of the 400 sorted numbers, two equal ones would be neighbours.
  EXPECT_EQ(std::ranges::adjacent_find(numbers), numbers.end());
}

TEST(CopyFields, CopiesThoseThatBothHave) {
  auto from = SceneObject::CreateTemplate("from"), to = SceneObject::CreateTemplate("to");
  auto& motion = from->Add<Motion>();
  motion.text = "go";
  motion.area.x = 5;
  auto& label = to->Add<Label>();
  auto& same = to->Add<Motion>();
  // A Label has no area, so only the fields it shares with Motion arrive. The second copy takes
  // all of them.
  CopyFields(motion, label);
  CopyFields(motion, same);
  EXPECT_EQ(label.text, "go");
  EXPECT_EQ(same.area.x, 5);
}

// Errors about fields come after those about objects, although they stand earlier in the text:
// fields are filled when the objects are there. Columns count from 1, which puts the "x" of the
// layer at column 26.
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
  // The 3 is no object but still leaves a child without a name, hence "Top/" in its message.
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
  // Text that breaks off is different from a bad part: nothing is made, and there is a single
  // error.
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
  // No object can be made for an abstract class, so the reference stays empty without stopping the
  // rest.
  EXPECT_FALSE(window.content);
  EXPECT_TRUE(made->FindChild("Disable"));
  EXPECT_EQ(made->FindChild("Close")->Get<Label>()->text, "Close");
  EXPECT_EQ(made->Get<Label>()->text, "beside");
  ASSERT_EQ(window.rows.size(), 2u);
  EXPECT_EQ(window.rows[1]->Name(), "rows2");
  EXPECT_TRUE(window.rows[1]->label);
  EXPECT_TRUE(window.list->row->Get<Row>()->label);
  EXPECT_FALSE(window.rows[1]->window); // a window inside a window would need the next one
}

TEST(MakeTemplate, AFailingNeedLosesNothingElse) {
  LogCapture log;
  std::unique_ptr<SceneObject> made = MakeTemplate<Forgetful>();
  EXPECT_TRUE(made->FindChild("kept"));
  EXPECT_TRUE(log.Has("Forgetful: "));
}
