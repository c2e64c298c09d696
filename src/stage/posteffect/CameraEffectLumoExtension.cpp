/*
 * Lets effect code set camera effects by calling a function named like an effect type, with field
 * names each followed by their values. The values go straight into the controller's Stage section,
 * then the replacement textures, and last the controller is told of the change and its time.
 */
#include "stage/posteffect/CameraEffectLumoExtension.h"

#include <algorithm>
#include <string>

#include "core/lumo/Lumo.h"
#include "engine/base/Log.h"
#include "engine/draw/Texture.h"

using camera_effect::Section;
using engine::Field;
using engine::Kind;

namespace {

// The field that the argument names; null when effect code can't set it.
const Field* FindField(const Lumo& lumo, const CameraEffectBase& effect, const LumoValue& name) {
  for (const Field& field : effect.Fields().fields) {
    // Textures and curves can't be given as numbers; textures come in through Replace instead.
    const bool isValue = field.type->kind != Kind::Ref && field.type->kind != Kind::Record;
    if (isValue && effect.IsForCode(field.name) && lumo.IsEqual(name.start(), name.end(), field.name)) return &field;
  }
  return nullptr;
}

// Takes the value from the next arguments: a colour has four. One that is no number changes nothing.
void ReadField(Lumo& lumo, const Field& field, void* effect) {
  const Kind kind = field.type->kind;
  const bool isFloats = kind == Kind::Float || kind == Kind::Color || kind == Kind::Vector2;
  auto* to = static_cast<std::byte*>(field.In(effect));
  for (size_t count = isFloats ? field.type->size / sizeof(float) : 1; count > 0; count--, to += sizeof(float)) {
    LumoValue argument;
    // Numbers read before this point stay: a colour with only two arguments gets its first two
    // parts and keeps the others.
    if (!lumo.GetArgument(argument) || !argument.isValid()) return;
    const Fp number = argument.GetNumber(lumo);
    if (isFloats) {
      *reinterpret_cast<float*>(to) = Fp::ToFloat(number);
    } else if (kind == Kind::Bool) {
      *reinterpret_cast<bool*>(to) = number.isNotZero();
    } else {
      *reinterpret_cast<int32_t*>(to) = number.ToInt();
    }
  }
}

} // namespace

bool CameraEffectLumoExtension::DoLumoFunction(Lumo& lumo, int nameStart, int nameEnd, LumoValue&) {
  const auto& types = DescribeEnumeration(static_cast<CameraEffectType*>(nullptr)).members;
  const auto called =
      std::ranges::find_if(types, [&](const auto& type) { return lumo.IsEqual(nameStart, nameEnd, type.name); });
  // The closing sizeOf is among the described names but is no effect, so it must not reach
  // GetEffect.
  if (called == types.end() || called->value == int(CameraEffectType::sizeOf)) return false;

  const auto type = CameraEffectType(called->value);
  CameraEffectBase& effect = controller_.GetEffect(Section::Stage, type);
  LumoValue name;
  // Ends at the first argument that isn't a string. The values of an unknown field aren't read, so
  // after "nosuch", 1 the number is taken for a name and the rest is left unread.
  while (lumo.GetArgument(name) && name.type() == LumoValue::Type::StringSegment) {
    if (const Field* field = FindField(lumo, effect, name)) ReadField(lumo, *field, dynamic_cast<void*>(&effect));
  }
  Replace(type, "texture", texture_);
  Replace(type, "animTexture", animTexture_);
  // Comes last, when all values and textures are in place, and also runs for a call that set no
  // field.
  controller_.Change(type, time_);
  return true;
}

void CameraEffectLumoExtension::Replace(CameraEffectType type, std::string_view field, const Replacement& replacement) {
  engine::Ref<engine::Texture>* texture = controller_.GetEffect(Section::Stage, type).FindTexture(field);
  // A replacement that is given but null puts back the texture of the Disable section. The effect
  // there has the same type, so a field found here is found there, too.
  if (!texture || !replacement.isGiven) return;
  *texture = replacement.texture ? engine::Ref<engine::Texture>(replacement.texture)
                                 : *controller_.GetEffect(Section::Disable, type).FindTexture(field);
}

bool CameraEffectLumoExtension::OnLumoError(Lumo&, int errorCode, LumoValue&) {
  // Nothing is undone here: what earlier calls have set stays.
  engine::LogWarning("stage", "effect code ends with the error " + std::to_string(errorCode));
  return false;
}
