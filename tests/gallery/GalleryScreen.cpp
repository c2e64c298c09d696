/*
 * Builds a screen with a list of stones, a turning crystal, a name plate and a settings card, and
 * keeps them in step. The constructor creates all widgets first and only then chooses a stone and
 * a time of day, since both write to widgets of several cards. Choosing a stone, typing a name or
 * picking a time updates the screen through handlers. Light, rotation and the count of draw calls
 * are instead read and applied in every frame.
 */
#include "GalleryScreen.h"

#include "engine/device/Clock.h"
#include "engine/draw/DrawStatistics.h"
#include "engine/objects/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/InputModule.h"
#include "engine/ui/graphics/RawImage.h"
#include "engine/ui/widgets/Stretch.h"

namespace gallery {

using namespace engine;

namespace {

// The distance of the cards from the border, the width of the side cards and the space left above
// them for the header.
constexpr float edge = 24, side = 300, top = 92; // of the cards

struct Stone {
  const char* name;
  const char* latinName;
  const char* tale;
  Color color;
  int count;
};
// A row's number in the list is the index into this table, and chosen_ holds the same number. The
// rows follow its length, so a new stone needs only an entry here.
constexpr Stone stones[] = {
    {"星水晶",
     "Star Quartz",
     "夜明けの谷で採れる澄んだ石。\nIt keeps the first light of the morning.",
     {0.5f, 0.8f, 0.9f},
     12},
    {"深海石",
     "Deep Azurite",
     "潮の引いた洞で静かに育つ。\nSailors carry a splinter of it home.",
     {0.36f, 0.55f, 0.88f},
     7},
    {"若葉玉",
     "Leaf Beryl",
     "春の雨のあとだけ緑に光る。\nIt smells faintly of moss and rain.",
     {0.5f, 0.8f, 0.56f},
     31},
    {"琥珀糖",
     "Honey Amber",
     "甘い香りのする、軽い石。\nOld bees are said to guard the vein.",
     {0.95f, 0.74f, 0.42f},
     4},
    {"夕映晶",
     "Evening Spinel",
     "日が沈むと色が深くなる。\nWarm to the touch until midnight.",
     {0.93f, 0.56f, 0.5f},
     9},
    {"藤紫石",
     "Wisteria Opal",
     "花の季節に山道で見つかる。\nNo two of them show the same violet.",
     {0.7f, 0.6f, 0.88f},
     18},
    {"霧硝子", "Mist Glass", "霧の朝、橋のたもとに残る。\nLight as paper, and just as quiet.", {0.8f, 0.85f, 0.9f}, 52},
    {"月長石", "Moonstone", "満月の夜にだけ重さが変わる。\nWeigh it twice before you buy.", {0.74f, 0.8f, 0.95f}, 3},
    {"砂金岩",
     "Dune Pyrite",
     "風が運んだ砂の中で眠る。\nIt hums when the desert wind turns.",
     {0.85f, 0.76f, 0.55f},
     26},
};

// The value of the dropdown is the index into the table of these. The sky is a blend from low to
// high, and light colours the crystal's own lamp.
struct TimeOfDay {
  const char* name;
  Color low, high; // the sky
  Color light;
};
constexpr TimeOfDay times[] = {
    {"朝 Morning", {0.83f, 0.88f, 0.93f}, {0.955f, 0.967f, 0.98f}, {1, 0.98f, 0.94f}},
    {"夕 Evening", {0.9f, 0.8f, 0.78f}, {0.985f, 0.95f, 0.92f}, {1, 0.82f, 0.68f}},
    {"夜 Moonlight", {0.68f, 0.74f, 0.85f}, {0.87f, 0.9f, 0.95f}, {0.72f, 0.82f, 1}},
};

SceneObject& AddCanvas() {
  // The event system and the input module get an object of their own; the raycaster on the canvas
  // lets the pointer find its widgets.
  SceneObject& system = SceneObject::Create("events");
  system.Add<EventSystem>();
  system.Add<InputModule>();
  SceneObject& canvas = SceneObject::Create("canvas");
  canvas.Add<Canvas>().isPixelPerfect = true;
  canvas.Add<CanvasScaler>().screenMatchMode = ScreenMatchMode::Expand;
  canvas.Add<GraphicRaycaster>();
  return canvas;
}

} // namespace

GalleryScreen::GalleryScreen() {
  SceneObject& canvas = AddCanvas();
  AddStage(canvas);
  AddHeader(canvas);
  AddStones(canvas);
  AddNamePlate(canvas);
  AddSettings(canvas);
  // Choose writes to the name plate and also reads the inscription field of the settings, and
  // ShowTime reads the dropdown. Both have to wait for AddSettings, and so does Frame.
  Choose(0);
  ShowTime();
  On(World::Current().onAnimation, [this] { Frame(); });
}

void GalleryScreen::AddStage(SceneObject& canvas) {
  auto& sky = Kit::AddBox(canvas, Whole()).Object().Add<RawImage>();
  sky.SetTexture(&sky_);
  sky.SetUvRect({0, 0.25f, 1, 0.5f}); // from the middle of one pixel to that of the other
  constexpr Vector2 middle(0.5f, 0.5f);
  // The offsets run left, bottom, right, top, and negative ones reach outwards from the anchor.
  // With a half of 240 the box goes from 182 below the middle to 298 above it: 480 high, with its
  // centre 58 up.
  constexpr float half = float(Crystal::size) / 2, up = 58;
  auto& crystal = Kit::AddBox(canvas, {middle, middle, {-half, up - half, -half, -up - half}}).Object().Add<RawImage>();
  crystal.SetTexture(&crystal_.Shown());
}

void GalleryScreen::AddHeader(SceneObject& canvas) {
  SceneObject& header = Kit::AddBox(canvas, Row(edge, 44, edge, edge)).Object();
  kit_.AddImage(header, AtLeft(38, 38), kit_.pictures.gem, Style::accent);
  kit_.AddText(header, Whole({50, 0, 0, 0}), "結晶工房", Style::title).SetFontStyle(FontStyle::Bold);
  kit_.AddText(header, Whole({166, -6, 0, 0}), "Crystal Workshop", Style::body, Style::paleInk);
  drawCalls_ = &kit_.AddText(header, Whole(), "", Style::small, Style::paleInk, TextAnchor::MiddleRight);
}

// The list

void GalleryScreen::AddStones(SceneObject& canvas) {
  // Anchored to the left border over the full height. The right offset of -324 puts the right side
  // 324 from that border, which leaves a width of 300.
  SceneObject& card = kit_.AddCard(canvas, {{0, 0}, {0, 1}, {edge, edge, -edge - side, top}});
  kit_.AddHeading(card, "石棚", "Collection");
  ScrollRect& list = kit_.AddList(card, Whole({12, 12, 8, 52}));
  auto& group = list.Object().Add<ToggleGroup>();
  for (int i = 0; i < int(std::size(stones)); i++) AddStoneRow(list.content->Object(), group, i);
}

void GalleryScreen::AddStoneRow(SceneObject& list, ToggleGroup& group, int number) {
  constexpr float height = 60, gap = 4;
  const Stone& stone = stones[number];
  // The content grows with each row to the end of that row, without a gap after it: 60 after the
  // first and 572 after the ninth. The rows have to be added in rising order, or the last call
  // would leave the list too short.
  list.Get<RectTransform>()->SetSize(AxisY, float(number + 1) * (height + gap) - gap);
  Image& row = kit_.AddImage(list, Row(float(number) * (height + gap), height), kit_.pictures.card, Style::paper);
  auto& toggle = row.Object().Add<Toggle>();
  toggle.colors.highlighted = {0.96f, 0.97f, 0.985f};
  toggle.colors.pressed = Style::hollow;
  toggle.graphic = &kit_.AddImage(row.Object(), Whole(), kit_.pictures.card, {0.86f, 0.92f, 0.955f});
  kit_.AddImage(row.Object(), AtLeft(38, 38, 10), kit_.pictures.gem, stone.color);
  kit_.AddText(row.Object(), Row(10, 20, 60), stone.name, Style::body);
  kit_.AddText(row.Object(), Row(32, 16, 60), stone.latinName, Style::small, Style::paleInk);
  kit_.AddText(row.Object(), Whole({0, 0, 14, 0}), "×" + std::to_string(stone.count), Style::body, Style::accent,
               TextAnchor::MiddleRight);
  // Set before the handler is connected. Choose would otherwise run while the name plate doesn't
  // exist yet; the constructor makes the first choice itself.
  toggle.SetIsOn(number == 0);
  toggle.SetGroup(&group);
  On(toggle.onValueChanged, [this, number](bool isOn) {
    // A change of choice also reports the row that is switched off, which must not choose
    // anything.
    if (isOn) Choose(number);
  });
}

void GalleryScreen::Choose(int number) {
  // Stored before ShowOwnName, which looks up the Latin name by it.
  chosen_ = number;
  const Stone& stone = stones[number];
  crystal_.SetColor(stone.color);
  name_->SetText(stone.name);
  tale_->SetText(stone.tale);
  ShowOwnName();
}

// The plate below the crystal

void GalleryScreen::AddNamePlate(SceneObject& canvas) {
  // Both sides keep 344 free: the border, a side card and the gap. The plate's upper edge is 162
  // above the bottom of the canvas.
  constexpr float height = 138, gap = 20;
  SceneObject& card =
      kit_.AddCard(canvas, {{0, 0}, {1, 0}, {edge + side + gap, edge, edge + side + gap, -edge - height}});
  // The 140 at the right keep the text clear of the button, which begins 132 from the card's right
  // side.
  name_ = &kit_.AddText(card, Row(18, 28, 22, 140), "", Style::title);
  name_->SetFontStyle(FontStyle::Bold);
  latinName_ = &kit_.AddText(card, Row(50, 18, 22, 140), "", Style::small, Style::accent);
  tale_ = &kit_.AddText(card, Row(80, 44, 22, 22), "", Style::body, Style::paleInk, TextAnchor::UpperLeft);
  tale_->SetLineSpacing(1.3f);
  Button& shine = kit_.AddButton(card, {{1, 1}, {1, 1}, {-132, -60, 20, 20}}, "磨く Polish", Kit::Weight::Main);
  // Only sets the flash to its full strength; Frame adds it to the light and lets it fade.
  On(shine.onClick, [this] { flash_ = 1; });
}

void GalleryScreen::ShowOwnName() {
  std::string name = stones[chosen_].latinName;
  // The inscription follows in quotes, as in Moonstone  “Luna”; an empty field leaves the Latin
  // name alone, without empty quotes.
  if (!ownName_->GetText().empty()) name += "  “" + ownName_->GetText() + "”";
  latinName_->SetText(name);
}

// Settings

void GalleryScreen::AddSettings(SceneObject& canvas) {
  SceneObject& card = kit_.AddCard(canvas, {{1, 0}, {1, 1}, {-edge - side, edge, edge, top}});
  kit_.AddHeading(card, "調整", "Settings");

  kit_.AddText(card, Row(56, 18, 20, 20), "銘  Inscription", Style::small, Style::paleInk);
  ownName_ = &kit_.AddField(card, Row(78, 40, 20, 20), "名前を入れる Name it");
  ownName_->characterLimit = 12;
  // Each change of the text rewrites the line on the plate at once.
  On(ownName_->onValueChanged, [this](const std::string&) { ShowOwnName(); });

  kit_.AddText(card, Row(140, 18, 20, 20), "時刻  Time of day", Style::small, Style::paleInk);
  std::vector<DropdownOption> options;
  // Added in the order of the table, because the position of an option is used as its index there.
  for (const TimeOfDay& time : times) options.push_back({time.name, nullptr});
  time_ = &kit_.AddDropdown(card, Row(162, 40, 20, 20), options);
  On(time_->onValueChanged, [this](int) { ShowTime(); });

  // The label starts at 224 and its slider 20 below, so the next setting at 290 has room. Frame
  // reads both sliders, so they need no handler here.
  light_ = &AddSetting(card, 224, "明るさ  Light", 0.65f);
  speed_ = &AddSetting(card, 290, "回転  Speed", 0.3f);
  turns_ = &kit_.AddToggle(card, Row(364, 28, 20, 150), "回す Turn", true);
  Toggle& stone = kit_.AddToggle(card, Row(364, 28, 150, 20), "台座 Base", true);
  On(stone.onValueChanged, [this](bool isOn) { crystal_.SetStoneShown(isOn); });

  Button& reset = kit_.AddButton(card, {{0, 0}, {1, 0}, {20, 20, 20, -60}}, "元に戻す Reset", Kit::Weight::Other);
  // Goes back to the values the widgets were created with; 0.65 and 0.3 have to match the calls of
  // AddSetting above. The chosen stone stays. The toggle is captured by reference, as it has no
  // member.
  On(reset.onClick, [this, &stone] {
    ownName_->SetText("");
    time_->SetValue(0);
    light_->SetValue(0.65f);
    speed_->SetValue(0.3f);
    turns_->SetIsOn(true);
    stone.SetIsOn(true);
  });
}

// A slider below its name, with its value in percent.
Slider& GalleryScreen::AddSetting(SceneObject& card, float below, std::string_view label, float value) {
  kit_.AddText(card, Row(below, 18, 20, 20), label, Style::small, Style::paleInk);
  Text& percent = kit_.AddText(card, Row(below, 18, 20, 20), "", Style::small, Style::ink, TextAnchor::MiddleRight);
  Slider& slider = kit_.AddSlider(card, Row(below + 20, 28, 20, 20));
  // Connected before the first SetValue, so the starting value is written too. The added half
  // rounds to the nearest percent: 0.298 shows as 30% and not 29%.
  On(slider.onValueChanged, [&percent](float now) { percent.SetText(std::to_string(int(now * 100 + 0.5f)) + "%"); });
  slider.SetValue(value);
  return slider;
}

void GalleryScreen::ShowTime() {
  const TimeOfDay& time = times[time_->Value()];
  // The two pixels of the sky's texture, low before high; AddStage shows the blend between their
  // middles.
  const Color32 pixels[] = {Color32(time.low), Color32(time.high)};
  sky_.SetPixels(std::as_bytes(std::span(pixels)));
}

// Once a frame

void GalleryScreen::Frame() {
  float time = Clock::Current().FrameTime();
  // Loses 2 per second, so a flash of 1 is gone after half a second at any frame rate, and never
  // falls below 0.
  flash_ = std::max(flash_ - time * 2, 0.0f);
  // Set in every frame, so the time of day, the slider and the fading flash all take effect
  // without handlers. The sum may exceed 1 while the flash lasts.
  crystal_.SetLight(times[time_->Value()].light, light_->Value() + flash_);
  // Full speed is 90 degrees per second; the starting value of 0.3 gives 27, a whole turn in about
  // 13 seconds.
  if (turns_->IsOn()) crystal_.Turn(speed_->Value() * 90 * time);
  // Shows the count of the last frame, since the current one isn't drawn yet.
  drawCalls_->SetText("描画  " + std::to_string(DrawStatistics::lastFrame.drawCalls) + " draw calls");
}

} // namespace gallery
