/*
 * Carries a tween's value into a property of an object. A table gives each action type that it
 * lists a value type to interpolate and a writer, which finds the right target on an object and
 * writes the value into it. SetActionType picks the row. Play and Reset go through Prepare first,
 * which looks the target up anew, and they run only if there is one. From then on Apply hands each
 * new value to the custom callback if one is set, otherwise to the row's writer.
 */
#include "ui/tweens/TweenAction.h"

#include <algorithm>
#include <iterator>

#include "ui/tweens/TweenTargets.h"

using engine::Material;
using engine::SceneObject;

// What an action type animates, and how.
struct TweenProperty {
  TweenActionType type;
  TweenValueType valueType;
  // Its `write` must get only what its own `find` gave, since that is what fixes the class of the
  // target. Target() keeps the two together.
  TweenTargets::Writer<const TweenAction&> writer;
};

namespace {

using namespace TweenTargets;

template <auto set>
struct NumberWriter;
// Takes the target class from the setter's own signature, so any function of the form (Target&,
// float) fits into the table without naming its class there.
template <class Target, void (*set)(Target&, float)>
struct NumberWriter<set> {
  static void Number(Target& target, const TweenAction& action) { set(target, action.value.x); }
  // Goes through Alpha() and so through the alphaProcessor, which Number passes by.
  static void Alpha(Target& target, const TweenAction& action) { set(target, action.Alpha()); }
};
template <auto set>
constexpr auto Number = NumberWriter<set>::Number;
template <auto set>
constexpr auto Alpha = NumberWriter<set>::Alpha;

void Position(SceneObject& object, const TweenAction& action) {
  object.SetLocalPosition(action.value.Vector3());
}
void Rotation(SceneObject& object, const TweenAction& action) {
  // The value is already a rotation here: the table pairs this writer with EulerAnglesSlerp, so
  // only `from` and `to` are angles.
  object.SetLocalRotation(action.value.Quaternion());
}
void Angles(SceneObject& object, const TweenAction& action) {
  object.SetLocalEulerAngles(action.value.Vector3());
}
void Scale(SceneObject& object, const TweenAction& action) {
  object.SetLocalScale(action.value.Vector3());
}
void Active(SceneObject& object, const TweenAction& action) {
  // The margin lets a value that rounding left just short of 1 count as 1. On an even way from 0
  // to 1 the object stays off at 0.5 and comes on only at the very end.
  object.SetActive(action.value.x > 0.9999f);
}

void Size(engine::RectTransform& rectangle, const TweenAction& action) {
  rectangle.SetSize(engine::AxisX, action.value.x);
  rectangle.SetSize(engine::AxisY, action.value.y);
}
void AnchoredPosition(engine::RectTransform& rectangle, const TweenAction& action) {
  rectangle.SetAnchoredPosition3D(action.value.Vector3());
}

void GraphicColor(engine::Graphic& graphic, const TweenAction& action) {
  engine::Color color = action.value.Color();
  // Read anew at each write, so that a tween of the alpha can run on the same graphic without
  // being undone by this one.
  color.a = graphic.GetColor().a;
  graphic.SetColor(color);
}
void UvOffset(engine::RawImage& image, const TweenAction& action) {
  // Only the corner moves. The width and height are read back each time, so a change of them by
  // others stays.
  const engine::Rect part = image.UvRect();
  image.SetUvRect({action.value.x, action.value.y, part.width, part.height});
}

// Materials

const int colorId = engine::PropertyId("_Color"), mainTextureId = engine::PropertyId("_MainTex");

void MaterialColor(Material& material, const TweenAction& action) {
  engine::Color color = action.value.Color();
  // The alpha of the tween's own colour never gets to the material, which is why the key colours
  // of a Renderer4Color may leave theirs at 0.
  color.a = material.GetColor(colorId).a;
  material.SetColor(colorId, color);
}
void SetMaterialAlpha(Material& material, float alpha) {
  engine::Color color = material.GetColor(colorId);
  color.a = alpha;
  material.SetColor(colorId, color);
}
void TextureScale(Material& material, const TweenAction& action) {
  material.SetTextureScale(mainTextureId, action.value.Vector2());
}
void TextureOffset(Material& material, const TweenAction& action) {
  material.SetTextureOffset(mainTextureId, action.value.Vector2());
}

// How far the channels of the colour are shifted; two of them share a vector.
const int shiftIds[] = {engine::PropertyId("_MainTex_ShiftPrm1"), engine::PropertyId("_MainTex_ShiftPrm2")};
enum Channel { Red, Green, Blue };

template <Channel channel>
void Shift(Material& material, const TweenAction& action) {
  // Red (0) gives the first vector from component 0, Green (1) the first from component 2, Blue
  // (2) the second from component 0.
  const int id = shiftIds[channel / 2], first = channel % 2 * 2;
  // The whole vector is read first because Red and Green share one: writing a fresh vector would
  // wipe the shift of the other channel.
  engine::Vector4 shifts = material.GetVector(id);
  shifts[first] = action.value.x;
  shifts[first + 1] = action.value.y;
  material.SetVector(id, shifts);
}

void Nothing(Material&, const TweenAction&) {}

template <void (*write)(Material&, const TweenAction&)>
void OfRenderer(engine::Renderer& renderer, const TweenAction& action) {
  // A renderer without a material is passed over, and the tween runs on.
  if (Material* material = renderer.OwnMaterial()) write(*material, action);
}

// All

using Type = TweenActionType;
using Value = TweenValueType;

// Rows are found by type, so their order is free. The value type must fill what the writer reads:
// x alone for Number and Alpha, more for the vectors and colours. RendererHDRColor shares its
// writer with RendererColor but takes a Vector4 in place of a Clamp01 type, so its channels may go
// above 1.
const TweenProperty properties[] = {
    {Type::LocalPosition, Value::Vector3, writerOf<Position>},
    {Type::LocalPositionX, Value::Float, writerOf<Number<SetPosition<0>>>},
    {Type::LocalPositionY, Value::Float, writerOf<Number<SetPosition<1>>>},
    {Type::LocalPositionZ, Value::Float, writerOf<Number<SetPosition<2>>>},
    {Type::LocalRotation, Value::EulerAnglesSlerp, writerOf<Rotation>},
    {Type::LocalAngles, Value::Vector3, writerOf<Angles>},
    {Type::LocalAngleX, Value::Float, writerOf<Number<SetAngle<0>>>},
    {Type::LocalAngleY, Value::Float, writerOf<Number<SetAngle<1>>>},
    {Type::LocalAngleZ, Value::Float, writerOf<Number<SetAngle<2>>>},
    {Type::LocalScale, Value::Vector3, writerOf<Scale>},
    {Type::LocalScaleX, Value::Float, writerOf<Number<SetScale<0>>>},
    {Type::LocalScaleY, Value::Float, writerOf<Number<SetScale<1>>>},
    {Type::LocalScaleZ, Value::Float, writerOf<Number<SetScale<2>>>},

    {Type::UISize, Value::Vector2, writerOf<Size>},
    {Type::UISizeX, Value::Float, writerOf<Number<SetSize<engine::AxisX>>>},
    {Type::UISizeY, Value::Float, writerOf<Number<SetSize<engine::AxisY>>>},
    {Type::UIAnchoredPosition, Value::Vector3, writerOf<AnchoredPosition>},
    {Type::UIAnchoredPositionX, Value::Float, writerOf<Number<SetAnchoredPosition<0>>>},
    {Type::UIAnchoredPositionY, Value::Float, writerOf<Number<SetAnchoredPosition<1>>>},

    {Type::UIGraphicColor, Value::Clamp01_3, writerOf<GraphicColor>},
    {Type::UIGraphicAlpha, Value::Clamp01_1, writerOf<Alpha<SetAlpha>>},
    {Type::UICanvasGroupAlpha, Value::Clamp01_1, writerOf<Alpha<SetGroupAlpha>>},
    {Type::UIImageFillAmount, Value::Clamp01_1, writerOf<Number<SetFillAmount>>},
    {Type::UIRawImageUVOffset, Value::Vector2, writerOf<UvOffset>},

    {Type::RendererColor, Value::Clamp01_3, writerOf<OfRenderer<MaterialColor>>},
    {Type::RendererHDRColor, Value::Vector4, writerOf<OfRenderer<MaterialColor>>},
    {Type::Renderer4Color, Value::FourKeyColor32, writerOf<OfRenderer<MaterialColor>>},
    {Type::RendererAlpha, Value::Clamp01_1, writerOf<OfRenderer<Alpha<SetMaterialAlpha>>>},
    {Type::RendererUVScale, Value::Vector2, writerOf<OfRenderer<TextureScale>>},
    {Type::RendererUVOffset, Value::Vector2, writerOf<OfRenderer<TextureOffset>>},
    {Type::RendererCHShiftR, Value::Vector2, writerOf<OfRenderer<Shift<Red>>>},
    {Type::RendererCHShiftG, Value::Vector2, writerOf<OfRenderer<Shift<Green>>>},
    {Type::RendererCHShiftB, Value::Vector2, writerOf<OfRenderer<Shift<Blue>>>},
    {Type::_Renderer, Value::None, writerOf<Nothing>},

    {Type::MaterialColor, Value::Clamp01_3, writerOf<MaterialColor>},
    {Type::MaterialAlpha, Value::Clamp01_1, writerOf<Alpha<SetMaterialAlpha>>},
    {Type::MaterialUVScale, Value::Vector2, writerOf<TextureScale>},
    {Type::MaterialUVOffset, Value::Vector2, writerOf<TextureOffset>},

    {Type::SceneObjectActive, Value::Float, writerOf<Active>},
};

// Null for a type without a row, such as None. Such an action writes only by a callback.
const TweenProperty* PropertyOf(TweenActionType type) {
  const auto* found = std::ranges::find(properties, type, &TweenProperty::type);
  return found == std::end(properties) ? nullptr : found;
}

} // namespace

void TweenAction::SetActionType(ActionType type) {
  // A described tween gets its actionType_ but no property_, so an equal type alone doesn't prove
  // that the row was looked up. A custom callback counts as installed, which keeps it when Prepare
  // sets the same type again.
  const bool isInstalled = onUpdate || (property_ && property_->type == type);
  if (type == actionType_ && isInstalled) return;
  actionType_ = type;
  property_ = PropertyOf(type);
  // The target found so far may be of a class that the new writer can't take, so it has to be
  // looked up again.
  asked_ = nullptr;
  onUpdate = nullptr;
  if (property_) SetValueType(property_->valueType);
}

void TweenAction::SetCustomAction(ValueType type, const Action& updateAction, ActionType actionType) {
  // The order matters: a change of the type drops the callback and sets the value type of the row,
  // so both of the caller's own settings must come after it.
  SetActionType(actionType);
  SetValueType(type);
  onUpdate = updateAction;
}

void TweenAction::CopyParams(const TweenAction& source) {
  Tween::CopyParams(source);
  // Another type than before drops this tween's own callback; the same type keeps it.
  SetActionType(source.actionType_);
  targetObject = source.targetObject;
}

// The target

void TweenAction::SetupTargetObject(engine::SceneObject& base) {
  // Makes sure of the row, whose writer does the search. Without a row there is nothing to look
  // for, and the target becomes null.
  SetActionType(actionType_);
  targetObject = property_ ? property_->writer.find(base) : nullptr;
}

engine::Object* TweenAction::Target() {
  engine::Object* named = targetObject.Get();
  if (!named) return nullptr;
  // The search runs once for each newly named object, and a search that found nothing is
  // remembered too. A component added later is therefore seen only after Prepare has cleared
  // `asked_`.
  if (asked_.Get() != named) {
    asked_ = named;
    target_ = property_ ? property_->writer.find(*named) : named;
  }
  return target_.Get();
}

bool TweenAction::CheckTargetObject() {
  if (Target()) return true;
  // Only a playing tween forgets its target. An idle one keeps the name, so that a later Play can
  // search there again.
  if (isPlaying()) {
    targetObject = nullptr;
    Stop();
  }
  return false;
}

// Running

// A template gives only the type of the action, and an object may have got its component meanwhile.
bool TweenAction::Prepare() {
  SetActionType(actionType_);
  asked_ = nullptr;
  return Target() != nullptr;
}

void TweenAction::Play() {
  // Without a target nothing starts and no start value is told.
  if (Prepare()) Tween::Play();
}

void TweenAction::Reset(bool applyDelayed) {
  if (Prepare()) Tween::Reset(applyDelayed);
}

void TweenAction::Apply() {
  // The callback replaces the writer and is called without a look at the target, so it must check
  // Target() itself where it needs one.
  if (onUpdate) return onUpdate();
  engine::Object* target = Target();
  // If the target goes while the tween plays, its time runs on and the values are simply not
  // written.
  if (target && property_) property_->writer.write(*target, *this);
}
