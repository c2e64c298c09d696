#include "app/debug/PanelControls.h"

#include "engine/base/Tracked.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Stretch.h"

using engine::Color;
using engine::Image;
using engine::RectTransform;
using engine::SceneObject;

COMPONENT_FIELDS(ControlsPanel)

namespace {

constexpr Color boxColor{0.08f, 0.1f, 0.14f, 0.8f}, buttonColor{0.25f, 0.33f, 0.43f}, trackColor{0.2f, 0.24f, 0.3f},
    handleColor{0.75f, 0.83f, 0.92f};
constexpr float fontSize = 12;
constexpr int frontmost = 30000;

SceneObject& AddPart(SceneObject& parent, const engine::Vector4& margins = engine::Vector4(0)) {
  auto& rectangle = SceneObject::Create("control", &parent).Add<RectTransform>();
  engine::Stretch(rectangle, margins);
  return rectangle.Object();
}

Image& AddImage(SceneObject& object, const Color& color) {
  auto& image = object.Add<Image>();
  image.SetColor(color);
  return image;
}

} // namespace

struct PanelControls::Control : engine::Tracked {
  Kind kind;
  engine::Rect place;
  std::string caption; // of a button: another text makes it another one
  bool isDrawn = true, isClicked = false;
  float value = 0; // of a slider, as it was last told

  engine::Ref<SceneObject> object;
  engine::Ref<engine::Text> text;
  engine::Ref<engine::Slider> slider;
  engine::Connection clicks;

  void AddText(engine::TextAnchor anchor);
  void AddSlider();
};

void PanelControls::Control::AddText(engine::TextAnchor anchor) {
  text = &AddPart(*object, {0, 0, 0, kind == Kind::Box ? 6 : 0}).Add<engine::Text>();
  text->SetAlignment(anchor);
  text->SetHorizontalWrap(engine::HorizontalWrap::Overflow);
  text->SetVerticalWrap(engine::VerticalWrap::Overflow);
  text->SetRichText(false);
  text->raycastTarget = false;
}

void PanelControls::Control::AddSlider() {
  object->Add<engine::Graphic>(); // takes the touches beside the thin track
  const engine::Vector2 size = object->Get<RectTransform>()->Size();
  const float knob = size.y / 2;
  AddImage(AddPart(*object, {0, size.y * 0.4f, 0, size.y * 0.4f}), trackColor);
  SceneObject& track = AddPart(*object, {knob / 2, 0, knob / 2, 0});
  Image& handle = AddImage(AddPart(track), handleColor);
  handle.Rectangle().SetSizeDelta({knob, -size.y * 0.3f});
  slider = &object->Add<engine::Slider>();
  slider->targetGraphic = &handle;
  slider->handleRect = &handle.Rectangle();
}

PanelControls::PanelControls(SceneObject& owner) : canvas_(&SceneObject::Create("controls", &owner)) {
  canvas_->Add<engine::Canvas>().sortingOrder = frontmost;
  canvas_->Add<engine::GraphicRaycaster>();
}

PanelControls::~PanelControls() {
  if (SceneObject* canvas = canvas_.Get()) engine::Destroy(canvas);
}

// The control that was there in the last frame, or a new one.
PanelControls::Control& PanelControls::Take(Kind kind, const engine::Rect& place, std::string_view text) {
  const engine::Vector2 corner = transform.offset + place.Min() * transform.scale,
                        size = place.Size() * transform.scale;
  const engine::Rect onScreen{corner.x, corner.y, size.x, size.y};
  for (const auto& control : controls_) {
    const bool isSame = control->kind == kind && control->place == onScreen && control->caption == text;
    if (!isSame || control->isDrawn) continue;
    control->isDrawn = true;
    return *control;
  }
  Control& control = *controls_.emplace_back(std::make_unique<Control>());
  control.kind = kind;
  control.place = onScreen;
  control.caption = text;
  control.object = &AddPart(*canvas_);
  RectTransform& rectangle = *control.object->Get<RectTransform>();
  rectangle.SetAnchors({0, 1}, {0, 1});
  rectangle.SetPivot({0, 1});
  rectangle.SetSizeDelta(size);
  rectangle.SetAnchoredPosition({corner.x, -corner.y});

  if (kind == Kind::Box) AddImage(*control.object, boxColor);
  if (kind == Kind::Button) {
    control.object->SetName(text);
    AddImage(*control.object, buttonColor);
    control.clicks =
        control.object->Add<engine::Button>().onClick.Connect({&control, [&control] { control.isClicked = true; }});
  }
  if (kind == Kind::Slider) {
    control.AddSlider();
  } else {
    control.AddText(kind == Kind::Box      ? engine::TextAnchor::UpperCenter
                    : kind == Kind::Button ? engine::TextAnchor::MiddleCenter
                                           : engine::TextAnchor::UpperLeft);
    control.text->SetFontSize(static_cast<int>(fontSize * transform.scale));
  }
  return control;
}

void PanelControls::Box(const engine::Rect& place, std::string_view title) {
  Take(Kind::Box, place, "").text->SetText(title);
}

void PanelControls::Label(const engine::Rect& place, std::string_view text) {
  Take(Kind::Label, place, "").text->SetText(text);
}

bool PanelControls::Button(const engine::Rect& place, std::string_view text) {
  Control& control = Take(Kind::Button, place, text);
  control.text->SetText(text);
  return std::exchange(control.isClicked, false);
}

bool PanelControls::HorizontalSlider(const engine::Rect& place, float& value, float least, float most) {
  Control& control = Take(Kind::Slider, place, "");
  engine::Slider& slider = *control.slider;
  if (slider.Value() != control.value) {
    value = control.value = slider.Value();
    return true;
  }
  slider.SetRange(least, most);
  slider.SetValue(value);
  control.value = slider.Value();
  return false;
}

void PanelControls::EndFrame() {
  std::erase_if(controls_, [](const auto& control) {
    if (std::exchange(control->isDrawn, false)) return false;
    if (SceneObject* object = control->object.Get()) engine::Destroy(object);
    return true;
  });
}

ControlsPanel::~ControlsPanel() = default;

void ControlsPanel::OnLateFrame() {
  if (!controls_) controls_ = std::make_unique<PanelControls>(Object());
  OnDrawControls(*controls_);
  controls_->EndFrame();
}
