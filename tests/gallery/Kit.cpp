/*
 * Builds widgets as small trees of boxes, images and texts, then points the widget component at
 * the parts it moves or tints. Every part starts in AddBox, which makes an object under its parent
 * and lays it out by a Place; AddImage and AddText put something visible into such a box, and the
 * other methods combine these. Siblings are drawn in the order in which they are added, so
 * backgrounds have to come first. Several parts that only decorate have raycastTarget switched
 * off, which leaves the touches to the widget around them.
 */
#include "Kit.h"

#include "engine/ui/graphics/RectMask.h"
#include "engine/ui/widgets/Scrollbar.h"
#include "engine/ui/widgets/Stretch.h"

namespace gallery {

using namespace engine;

namespace {

// Margins count inwards but offsets count along the axes, so right and top change their sign.
// Row(16, 24, 20, 20) has the margins {20, -40, 20, 16}: the offsets become (20, -40) and (-20,
// -16), a line from 16 to 40 units below the upper edge.
void Put(RectTransform& rectangle, const Place& place) {
  rectangle.SetAnchors(place.anchorMin, place.anchorMax);
  rectangle.SetOffsetMin(Vector2(place.margins));
  rectangle.SetOffsetMax({-place.margins.z, -place.margins.w});
}

} // namespace

RectTransform& Kit::AddBox(SceneObject& parent, const Place& place) {
  auto& box = SceneObject::Create("box", &parent).Add<RectTransform>();
  Put(box, place);
  return box;
}

Image& Kit::AddImage(SceneObject& parent, const Place& place, Sprite& sprite, const Color& color) {
  auto& image = AddBox(parent, place).Object().Add<Image>();
  image.SetSprite(&sprite);
  // A sprite with a border keeps its corners at any size; the gem, the check and the arrow have
  // none and are stretched as a whole.
  image.SetType(sprite.Border() == Vector4(0) ? ImageType::Simple : ImageType::Sliced);
  image.SetColor(color);
  return image;
}

SceneObject& Kit::AddCard(SceneObject& parent, const Place& place) {
  SceneObject& card = AddBox(parent, place).Object();
  // The shadow goes in first, to lie under the paper. It sticks out 16 units on both sides, 22
  // below and 10 above, so it seems to fall 6 units downwards.
  AddImage(card, Whole({-16, -22, -16, -10}), pictures.shadow, Style::shade).raycastTarget = false;
  AddImage(card, Whole(), pictures.card, Style::paper);
  return card;
}

Text& Kit::AddText(SceneObject& parent, const Place& place, std::string_view words, int size, const Color& color,
                   TextAnchor anchor) {
  auto& text = AddBox(parent, place).Object().Add<Text>();
  text.SetText(words);
  text.SetFontSize(size);
  text.SetColor(color);
  text.SetAlignment(anchor);
  // Words that need more height than their box run out of it instead of being cut.
  text.SetVerticalWrap(VerticalWrap::Overflow);
  text.raycastTarget = false;
  return text;
}

void Kit::AddHeading(SceneObject& card, std::string_view text, std::string_view latinText) {
  // Both texts share this line, one from the left and one from the right, so together they must
  // fit the width.
  constexpr Place line = Row(16, 24, 20, 20);
  AddText(card, line, text, Style::heading).SetFontStyle(FontStyle::Bold);
  AddText(card, line, latinText, Style::small, Style::paleInk, TextAnchor::MiddleRight);
}

Button& Kit::AddButton(SceneObject& parent, const Place& place, std::string_view text, Weight weight) {
  bool isMain = weight == Weight::Main;
  Image& image = AddImage(parent, place, pictures.card, isMain ? Style::accent : Style::hollow);
  AddText(image.Object(), Whole(), text, Style::body, isMain ? Style::paper : Style::ink, TextAnchor::MiddleCenter);
  return image.Object().Add<Button>();
}

Slider& Kit::AddSlider(SceneObject& parent, const Place& place) {
  constexpr float knob = 22, track = 6;
  SceneObject& box = AddBox(parent, place).Object();
  box.Add<Graphic>(); // takes the touches beside the thin track
  Place line{{0, 0.5f}, {1, 0.5f}, {0, -track / 2, 0, -track / 2}};
  SceneObject& rail = AddImage(box, line, pictures.rod, Style::line).Object();
  // Half a knob shorter at both ends. The knob is centred on its anchor, from -11 to 11, so with
  // the anchor at either end of the run it just reaches the edge of the box.
  SceneObject& run = AddBox(box, Whole({knob / 2, 0, knob / 2, 0})).Object();
  Image& handle = AddImage(run, AtLeft(knob, knob, -knob / 2), pictures.card, Style::accent);
  // Leaves a ring of the accent colour, 3 units wide.
  AddImage(handle.Object(), Whole({3, 3, 3, 3}), pictures.card, Style::paper).raycastTarget = false;

  auto& slider = box.Add<Slider>();
  slider.targetGraphic = &handle;
  slider.handleRect = &handle.Rectangle();
  slider.fillRect = &AddImage(rail, Whole(), pictures.rod, Style::accent).Rectangle();
  return slider;
}

Toggle& Kit::AddToggle(SceneObject& parent, const Place& place, std::string_view text, bool isOn) {
  constexpr float size = 22;
  SceneObject& box = AddBox(parent, place).Object();
  box.Add<Graphic>(); // the text can be touched too
  Image& square = AddImage(box, AtLeft(size, size), pictures.tile, Style::line);
  // One unit smaller all around, so the tile beneath shows as an outline.
  AddImage(square.Object(), Whole(Vector4(1)), pictures.tile, Style::hollow);
  AddText(box, Whole({size + 10, 0, 0, 0}), text);
  auto& toggle = box.Add<Toggle>();
  toggle.targetGraphic = &square;
  toggle.graphic = &AddImage(square.Object(), Whole(Vector4(1)), pictures.check, Style::accent);
  // Comes after graphic is set, so that the check is there to show the state.
  toggle.SetIsOn(isOn);
  return toggle;
}

InputField& Kit::AddField(SceneObject& parent, const Place& place, std::string_view hint) {
  Image& image = AddImage(parent, place, pictures.card, Style::hollow);
  AddImage(image.Object(), Whole(), pictures.outline, Style::line).raycastTarget = false;
  auto& field = image.Object().Add<InputField>();
  field.placeholder = &AddText(image.Object(), Whole({12, 0, 12, 0}), hint, Style::body, Style::paleInk);
  // Has the margins of the hint, so typed words begin where the hint stood.
  field.textComponent = &AddText(image.Object(), Whole({12, 0, 12, 0}), "");
  return field;
}

ScrollRect& Kit::AddList(SceneObject& parent, const Place& place) {
  SceneObject& box = AddBox(parent, place).Object();
  SceneObject& view = AddBox(box, Whole()).Object();
  // Takes the touches that fall between the things in the content.
  view.Add<Graphic>();
  view.Add<RectMask>().softness = {0, 12, 0, 0};
  // Starts without any height at the upper edge of the view; with the pivot up there, it grows
  // downwards.
  RectTransform& content = AddBox(view, {{0, 1}, {1, 1}, Vector4(0)});
  content.SetPivot({0.5f, 1});

  constexpr float width = 6;
  Image& rail = AddImage(box, {{1, 0}, {1, 1}, {-width, 0, 0, 0}}, pictures.rod, Style::hollow);
  Image& handle = AddImage(rail.Object(), Whole(), pictures.rod, Style::line);
  auto& bar = rail.Object().Add<Scrollbar>();
  bar.targetGraphic = &handle;
  bar.handleRect = &handle.Rectangle();
  bar.SetDirection(TrackDirection::BottomToTop);

  auto& list = box.Add<ScrollRect>();
  list.viewport = view.Get<RectTransform>();
  list.content = &content;
  list.horizontal = false;
  list.verticalScrollbar = &bar;
  list.verticalScrollbarVisibility = ScrollbarVisibility::AutoHideAndExpandViewport;
  list.verticalScrollbarSpacing = 8;
  return list;
}

Dropdown& Kit::AddDropdown(SceneObject& parent, const Place& place, std::vector<DropdownOption> options) {
  constexpr float lineHeight = 36, edge = 6;
  Image& image = AddImage(parent, place, pictures.card, Style::hollow);
  AddImage(image.Object(), Whole(), pictures.outline, Style::line).raycastTarget = false;
  AddImage(image.Object(), AtRight(16, 16, 10), pictures.arrow, Style::paleInk).raycastTarget = false;

  // Five lines of 36 and two edges of 6 make 192 units, from 4 to 196 below the field.
  SceneObject& opened = AddCard(image.Object(), {{0, 0}, {1, 0}, {0, -lineHeight * 5 - 2 * edge - 4, 0, 4}});
  opened.SetActive(false);
  opened.Get<RectTransform>()->SetPivot({0.5f, 1});
  // Counts from the pivot, now on the upper edge: the gap of 4 stays whatever the height.
  opened.Get<RectTransform>()->SetAnchoredPosition({0, -4});
  ScrollRect& lines = AddList(opened, Whole(Vector4(edge)));
  // The line that DropdownList gets as its item. Its text stops 30 units from the right, clear of
  // the check, which needs 18 and an inset of 8.
  Image& line = AddImage(lines.content->Object(), Row(0, lineHeight), pictures.card, Style::paper);
  auto& item = line.Object().Add<DropdownItem>();
  item.colors.highlighted = item.colors.pressed = item.colors.selected = Style::hollow;
  item.text = &AddText(line.Object(), Whole({10, 0, 30, 0}), "");
  item.mark = &AddImage(line.Object(), AtRight(18, 18, 8), pictures.check, Style::accent);
  opened.Add<DropdownList>().item = &item;

  auto& dropdown = image.Object().Add<Dropdown>();
  dropdown.list = opened.Get<DropdownList>();
  dropdown.captionText = &AddText(image.Object(), Whole({12, 0, 30, 0}), "");
  // Comes last, when the list and the caption are in place.
  dropdown.SetOptions(std::move(options));
  return dropdown;
}

} // namespace gallery
