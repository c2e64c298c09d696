/*
 * Checks how the text of a page becomes a template: lines are resolved through kinds, turned into
 * JSON, read into objects, and matched by name with the fields of the page's class. Most tests go
 * through Make, which keeps the complaints about the text, the faults of the JSON and the fields
 * without a place, and then look at the objects it returns. One brings the template to life to
 * play its motions. The last goes the other way round, drafting a text from a class and packing it
 * again.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/objects/Template.h"
#include "engine/objects/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "tools/packer/pages/PageDraft.h"
#include "tools/packer/pages/PageTemplate.h"
#include "ui/lists/DynamicList.h"
#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

using engine::SceneObject;
using engine::Vector2;

namespace {

// A record inside a list of the page. Its fields are found by name below the object that carries
// the list's name.
struct RowForTests {
  engine::Ref<engine::Text> txt_Name;
  int32_t number = 0;
  DESCRIBE(RowForTests, txt_Name, number)
};

// Has one field for each way of filling: a component, a list of components, a list of records, a
// whole object and a plain value.
class PageForTests : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_Title;
  std::vector<engine::Ref<engine::Image>> img_Stars;
  std::vector<RowForTests> rows;
  engine::Ref<SceneObject> go_Left;
  engine::Color color;

  COMPONENT(PageForTests, Component, txt_Title, img_Stars, rows, go_Left, color)
};

class PageTemplateTest : public testing::Test {
 protected:
  PageTemplateTest() : texts_("") {
    texts_.Add("look/game.colours.txt", "light #ffffff shade #000000\ngold #e6b858");
    texts_.Add("look/game.kinds.txt", R"(
define text TextForLater|Text fontSize=18 color=$gold
define text.title fontSize=30
define image Image
define box2 box w=2
define panel box
  image l0 r0 t0 b0
  box inside l10 r10 t10 b10
    slot
define page UiForLater class=
define loop loop
define broken Text fontSize=large
  nosuch
define label box
  text $name
motion come
  UICanvasGroupAlpha 0>1 .2
motion go
  UICanvasGroupAlpha 1>0 .1
motion glow
  LocalScaleX 1>1.2 .5 0 PingPong
)");
  }

  // Reads the kinds anew each time. The complaints and unplaced fields are those of the latest
  // call, while faults_ gathers over all calls of a test. Gives null if no JSON came out. The only
  // picture it can find is star.
  std::unique_ptr<SceneObject> Make(const std::string& page) {
    const PageKinds kinds(texts_);
    complaints_ = kinds.complaints;
    const PageTemplate made(ReadTextLines(page, "pages/a.page.txt"), kinds,
                            [this](std::string_view name) { return name == "star" ? &star_ : nullptr; });
    complaints_.insert(complaints_.end(), made.complaints.begin(), made.complaints.end());
    unplaced_.clear();
    for (const UnplacedField& field : made.unplaced) unplaced_.push_back(field.className + "." + field.field);
    return made.json.empty() ? nullptr : engine::TemplateFromJson(made.json, {}, &faults_);
  }

  // Follows the numbers of children downwards: {0, 1, 0} is the first child of the second child of
  // the first child.
  static SceneObject& Below(SceneObject& object, std::initializer_list<size_t> way) {
    SceneObject* at = &object;
    for (size_t index : way) at = &at->Child(index);
    return *at;
  }

  ContentTexts texts_;
  PagePicture star_{{30, 20}, engine::Vector4(0), ""};
  std::vector<std::string> complaints_, faults_, unplaced_;
};

TEST_F(PageTemplateTest, ObjectsComeOfKindsAndFieldsFindThemByTheirNames) {
  const auto page = Make(R"(
page PageForTests color=$gold+2
  panel w100 h50
    text.title txt_Title "two words\nand \"more\""
    text rows "first" number=7
  box txt_Other
  image img_Stars *3
)");
  EXPECT_THAT(complaints_, testing::IsEmpty());
  EXPECT_THAT(faults_, testing::IsEmpty());
  const auto& own = *page->Get<PageForTests>();
  EXPECT_EQ(own.txt_Title->GetText(), "two words\nand \"more\"");
  EXPECT_EQ(own.txt_Title->FontSize(), 30);
  EXPECT_EQ(own.img_Stars.size(), 3);
  // The panel is child 0 and txt_Other child 1, so the three stars are children 2 to 4.
  EXPECT_EQ(own.img_Stars[2].Get(), page->Child(4).Get<engine::Image>());
  ASSERT_TRUE(own.go_Left) << "what the text leaves out is there, unseen";
  EXPECT_FALSE(own.go_Left->IsActive());
  // The panel's slot took the lines below it.
  EXPECT_EQ(&own.txt_Title->Object(), &Below(*page, {0, 1, 0}));
}

TEST_F(PageTemplateTest, WhatAClassFillsHasAPlaceOrIsLeftOutOnPurpose) {
  Make("page PageForTests\n  text txt_Title\n  box rows\n    text txt_Other");
  // The object for rows makes a record, but txt_Other isn't the name of a field, so txt_Name of
  // record 00 is missing as well.
  EXPECT_THAT(unplaced_,
              testing::ElementsAre("PageForTests.go_Left", "PageForTests.img_Stars", "PageForTests.rows.00.txt_Name"));
  const auto page =
      Make("page PageForTests\n  without img_Stars txt_Name # why\n  text txt_Title\n  box go_Left\n  box rows");
  EXPECT_THAT(unplaced_, testing::IsEmpty());
  EXPECT_THAT(complaints_, testing::IsEmpty());
  // What is named after without gets no hidden object either: only the title, go_Left and rows are
  // there.
  EXPECT_EQ(page->ChildCount(), 3);
}

TEST_F(PageTemplateTest, ARecordOfWhichNothingIsToldKeepsItsPlace) {
  const auto page = Make(R"(
page PageForTests
  box rows *2
  box rows
    text txt_Name "third"
)");
  EXPECT_THAT(faults_, testing::IsEmpty());
  const auto& rows = page->Get<PageForTests>()->rows;
  ASSERT_EQ(rows.size(), 3);
  EXPECT_FALSE(rows[1].txt_Name);
  ASSERT_TRUE(rows[2].txt_Name);
  EXPECT_EQ(rows[2].txt_Name->GetText(), "third");
}

TEST_F(PageTemplateTest, AKindsTextGetsTheNameUnlessItMeansTheWhole) {
  const auto page = Make("page PageForTests\n  label txt_Title\n  label go_Left");
  EXPECT_THAT(complaints_, testing::IsEmpty());
  const auto& own = *page->Get<PageForTests>();
  // txt_Title wants a Text, which the kind has in its child, so that child gets the name. go_Left
  // wants an object, so it means the label as a whole.
  EXPECT_EQ(&own.txt_Title->Object(), &Below(*page, {0, 0}));
  EXPECT_EQ(own.go_Left.Get(), &page->Child(1));
}

TEST_F(PageTemplateTest, PlacesKeepTheirSharesOfTheParent) {
  struct Case {
    const char* place;
    Vector2 low, high; // of 200 x 100, from the lower left
  };
  // Sides are measured inwards from the parent's: t5 in a height of 100 puts the upper edge at 95.
  // With a width alone the box is centred, 100 - 25 = 75. x and y move it from there, y downwards,
  // so y-10 lifts 40 to 50.
  const Case cases[] = {
      {"box l10 r20 t5 b15", {10, 15}, {180, 95}},   {"box w50 h20", {75, 40}, {125, 60}},
      {"box r10 w50 t0 h10", {140, 90}, {190, 100}}, {"box l25% r25%", {50, 0}, {150, 100}},
      {"box x5 w50 h20 y-10", {80, 50}, {130, 70}},
  };
  for (const Case& wanted : cases) {
    const auto page = Make("box w200 h100\n  " + std::string(wanted.place));
    const auto& place = *page->Child(0).Get<engine::RectTransform>();
    // An anchor is a share of the parent and an offset is added to it in units, so both together
    // give the edge.
    const Vector2 parent(200, 100), low = place.AnchorMin() * parent + place.OffsetMin();
    EXPECT_EQ(low, wanted.low) << wanted.place;
    EXPECT_EQ(place.AnchorMax() * parent + place.OffsetMax(), wanted.high) << wanted.place;
  }

  const auto row = Make("box w200 h100 flow=row gap=10 pad=5\n  box w50\n  box\n  box grow=2");
  const auto leftOf = [&](size_t child) {
    const auto& place = *row->Child(child).Get<engine::RectTransform>();
    return place.AnchorMin().x * 200 + place.OffsetMin().x;
  };
  EXPECT_FLOAT_EQ(leftOf(0), 5);
  EXPECT_FLOAT_EQ(leftOf(1), 65);
  // Of 200 there remain 200 - 2 x 5 - 2 x 10 - 50 = 120 to share. The plain box counts once and
  // grow=2 twice, so the plain one is 40 wide, and the third begins at 65 + 40 + 10 = 115.
  EXPECT_NEAR(leftOf(2), 65 + 120 / 3.0 + 10, 0.01);
}

TEST_F(PageTemplateTest, FaultsAreToldWithFileAndLineInKindsToo) {
  struct Case {
    const char* page;
    const char* complaint;
  };
  // The line told is that of the faulty text itself: a fault inside a kind is reported in the file
  // of kinds, not at the page's line that uses it.
  const Case cases[] = {
      {"box\n  tex \"a\"", "pages/a.page.txt:2: there is no kind and no component 'tex'"},
      {"box\n  text fontSize=big", "pages/a.page.txt:2: 'big' should be a whole number"},
      {"box\n  text color=red", "pages/a.page.txt:2: 'red' should be a colour, #ffcc00 or $gold"},
      {"box\n  text.bold \"a\"", "pages/a.page.txt:2: there is no text.bold"},
      {"box\n  image sprite=moon", "pages/a.page.txt:2: there is no picture 'moon'"},
      {"box\n  image type=Round", "pages/a.page.txt:2: 'Round' should be one of Simple Sliced Tiled Filled"},
      {"box\n  image colour=1", "pages/a.page.txt:2: nothing here has a field 'colour'"},
      {"box\n\n  text \"$who\"", "pages/a.page.txt:3: there is no $who"},
      {"box\n  + InputField\n  box textComponent",
       "pages/a.page.txt:3: 'textComponent' has no Text, which InputField needs"},
      {"box\n  ButtonEx a", "pages/a.page.txt:2: 'a' takes touches, but sends no event, and no field refers to it"},
      {"box\n  box a\n    + Slider handleRect=knob\n    Image knob raycastTarget=false",
       "pages/a.page.txt:3: 'a' has a knob that no finger can take"},
      {"box\n  + DynamicList verticalScrollbar=bar\n  box bar\n    + Scrollbar",
       "pages/a.page.txt:2: 'bar' has no ScrollbarEx, which DynamicList needs"},
      {"box\nbox", "pages/a.page.txt:2: a page has one object at its left edge; this is another one"},
      {"box\n  loop", "pages/a.page.txt:2: 'loop' is made of itself"},
      {"broken", "look/game.kinds.txt:12: 'large' should be a whole number"},
      {"broken", "look/game.kinds.txt:13: there is no kind and no component 'nosuch'"},
  };
  for (const Case& wrong : cases) {
    Make(wrong.page);
    // One mistake may bring further complaints with it, so it is enough that the expected one is
    // among them.
    EXPECT_THAT(complaints_, testing::Contains(wrong.complaint)) << wrong.page;
  }
}

TEST_F(PageTemplateTest, TouchesThatSomebodyHearsAreFine) {
  // Each page has another reason why its touches are in order: an event, an event for a long
  // press, a group that lets touches through, a hidden button, a field that refers to it, and a
  // knob that can be taken.
  const char* pages[] = {
      "box\n  ButtonEx clickEventName=Go",
      "box\n  LongDownableButton longDownEventName=Look",
      "box\n  + CanvasGroup blocksRaycasts=false\n  ButtonEx",
      "box\n  ButtonEx hidden",
      "page PageForTests\n  without txt_Title img_Stars rows\n  ButtonEx go_Left",
      "box\n  box a\n    + Slider handleRect=knob\n    Image knob",
  };
  for (const char* page : pages) {
    Make(page);
    EXPECT_THAT(complaints_, testing::Not(testing::Contains(testing::StartsWith("pages/")))) << page;
  }
}

TEST_F(PageTemplateTest, PicturesGiveTheirSizeAndPagesWithoutTheirClassArePlain) {
  star_.reference = "star";
  // Of the two names divided by a bar the first gives the picture and so the size, 30 x 20; there
  // is no picture called moon.
  EXPECT_EQ(Make("box\n  image sprite=star|moon")->Child(0).Get<engine::RectTransform>()->SizeDelta(), Vector2(30, 20));
  // No class has this name, so a plain Page takes its place. As no code will ever fill in its
  // texts, those that look like examples, a count or a choice of two, are left empty rather than
  // shown as true.
  const auto plain = Make("page LaterForTests\n  text \"a\"\n  text \"3 / 5\"\n  text \"a|b\"");
  ASSERT_TRUE(plain->Get<Page>());
  EXPECT_EQ(plain->Child(0).Get<engine::Text>()->GetText(), "a");
  EXPECT_EQ(plain->Child(1).Get<engine::Text>()->GetText(), "") << "nobody knows the true number";
  EXPECT_EQ(plain->Child(2).Get<engine::Text>()->GetText(), "");
  const auto coded = Make("page PageForTests\n  text \"3 / 5\"\n  text \"Mira|Lio\"");
  // Here the class exists, and the count stays as written. A choice between names is still left
  // empty.
  EXPECT_EQ(coded->Child(0).Get<engine::Text>()->GetText(), "3 / 5");
  EXPECT_EQ(coded->Child(1).Get<engine::Text>()->GetText(), "") << "only the page's code knows who it is";
  EXPECT_THAT(complaints_, testing::IsEmpty());
}

TEST_F(PageTemplateTest, WhatIsShownAgainLooksAsItDid) {
  engine::ManualClock clock;
  engine::World world;
  SceneObject& panel = SceneObject::Clone(*Make("box\n  tween In come\n  tween Out go\n  tween Lamp glow"));
  EXPECT_THAT(complaints_, testing::IsEmpty());
  // One second is longer than either of the motions that end, .2 and .1, so the alpha read
  // afterwards is a final value.
  const auto play = [&](std::string_view motion) {
    TweenGroup::Find(&panel, motion)->PlayTweens();
    clock.Pass(1);
    world.Frame();
  };
  // Hides the panel and shows it again, then gives any motion that this might start the time to
  // finish. The alpha has to be the one that the last played motion ended with.
  const auto alphaShownAgain = [&] {
    panel.SetActive(false);
    panel.SetActive(true);
    clock.Pass(1);
    world.Frame();
    return panel.Get<engine::CanvasGroup>()->Alpha();
  };
  EXPECT_EQ(alphaShownAgain(), 1) << "nothing has played yet";
  play("Out");
  // Playing In by itself on being shown would give 1 here, and a panel that had faded out would
  // come back.
  EXPECT_EQ(alphaShownAgain(), 0);
  play("In");
  EXPECT_EQ(alphaShownAgain(), 1);
  EXPECT_TRUE(TweenGroup::Find(&panel, "Lamp")->tweenArray[0].isPlaying()) << "it repeats";
}

// The component on each row of the list. PageOfDraft says in Needs that the list's item template
// must carry it, since the type of lst_Rows doesn't tell.
class RowOfDraft : public DynamicListItemBase {
 public:
  engine::Ref<engine::Text> txt_Name;

  COMPONENT(RowOfDraft, DynamicListItemBase, txt_Name)
};

// Stands for a page whose code looks up more than its fields show. Needs tells the rest: the row's
// component, how many stars there are, children found by name, and a component on the page's own
// object.
class PageOfDraft : public Page {
 public:
  engine::Ref<DynamicList> lst_Rows;
  engine::Ref<engine::Text> txt_Title;
  std::vector<engine::Ref<engine::Image>> img_Stars;

  void Needs(engine::TemplateNeeds& needs) {
    needs.On<RowOfDraft>(*lst_Rows->settings.itemTemplate);
    needs.List(img_Stars, 3);
    needs.Child("Hint");
    needs.Child<ButtonEx>("btn_Leave").clickEventName = "[BACK]";
    needs.Beside<TweenGroup>().groupName = "In";
  }
  COMPONENT(PageOfDraft, Page, lst_Rows, txt_Title, img_Stars)
};

TEST(PageDraftTest, ADraftHasAllThatTheClassLooksUp) {
  // Takes the game's real kinds, because a draft is written with them; the folder is found only
  // from the project's root.
  const PageKinds kinds(ContentTexts::Read("content"));
  const PagePicture picture{{8, 8}, engine::Vector4(0), "picture"};
  const std::string draft = DraftPage(PageOfDraft::StaticClass());
  // Any name of a picture is answered with the same one, so a complaint can only come from the
  // draft's own lines.
  const PageTemplate made(ReadTextLines(draft, "draft"), kinds, [&](std::string_view) { return &picture; });
  EXPECT_THAT(made.complaints, testing::IsEmpty()) << draft;
  std::vector<std::string> faults;
  const auto template_ = engine::TemplateFromJson(
      made.json, [](auto...) { return nullptr; }, &faults);
  const auto* page = template_->Get<PageOfDraft>();
  ASSERT_TRUE(page && page->lst_Rows && page->txt_Title);
  EXPECT_TRUE(page->lst_Rows->settings.itemTemplate->Get<RowOfDraft>()->txt_Name);
  EXPECT_EQ(page->img_Stars.size(), 3);
  EXPECT_EQ(template_->Get<TweenGroup>()->groupName, "In");
  EXPECT_THAT(draft, testing::HasSubstr(" Hint "));
  // The button's label comes from the end of its name, and the event set in Needs is written after
  // the arrow.
  EXPECT_THAT(draft, testing::HasSubstr("btn_Leave \"Leave\" ->[BACK]"));
}

} // namespace
