/*
 * Turns the parameters of an event into an effect on the stage, and ends or loads such effects.
 * Both ways to play find the effect's name and hand it with a Playing to Play, which looks for the
 * parent node, has the effect made below it, places it and then makes it active. The order counts,
 * because places are set within the parent before the effect may be detached from it. Ending works
 * on a list that the caller keeps. Caching walks through the same events in advance, so a new kind
 * of event that plays effects needs a case there too.
 */
#include "stage/objects/PlayEffectEventFormat.h"

#include <algorithm>

#include "core/math/Math.h"
#include "stage/effect/EffectManagerEx.h"
#include "stage/objects/ProceduralEventFormat.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/GachaScene.h"
#include "stage/settings/InGameSettings.h"

using engine::Quaternion;
using engine::SceneObject;
using engine::Vector3;

namespace PlayEffectEventFormat {
namespace {

constexpr std::string_view mirrorNodes[][2] = {{"L_Weapon_d", "R_Weapon_d"}, {"L_Eye_m", "R_Eye_m"}};
// Text 1 is left out because FindParent reads the name of the node from it.
constexpr int stringIndex3Object[] = {0, 2, 3}; // the texts that name the effects of an offer's levels

struct Playing {
  const EventInfo& event;
  SceneObject* xform; // what the effect plays on
  int layer;
  IPlayEffectEventFormat* format;
  bool isTargetSelf;
  SceneObject* owner;
  bool isLefthand = false;
  // Reads the event, so it must stay declared after it: members are initialized in the order of
  // their declaration.
  Flags flags = static_cast<Flags>(event.GetIntParamSafe(0, static_cast<int32_t>(Flags::Position)));

  bool Is(Flags flag) const { return Has(flags, flag); }
  // The index is that of the first float, not of a vector: 3 gives floats 3, 4 and 5.
  Vector3 VectorAt(int index) const {
    return {event.GetFloatParamSafe(index), event.GetFloatParamSafe(index + 1), event.GetFloatParamSafe(index + 2)};
  }
};

// Lets an object have no scale of its own for a while, so that what comes below it keeps its size.
class Unscaled {
 public:
  // Null is allowed, and then nothing is changed here or at the end.
  explicit Unscaled(SceneObject* object) : object_(object), scale_(object ? object->LocalScale() : Vector3(1)) {
    if (object) object->SetLocalScale(Vector3(1));
  }
  ~Unscaled() {
    if (SceneObject* object = object_.Get()) object->SetLocalScale(scale_);
  }
  // A copy would put the scale back when it ends, while the first one still needs it gone.
  Unscaled(const Unscaled&) = delete;
  Unscaled& operator=(const Unscaled&) = delete;

 private:
  engine::Ref<SceneObject> object_;
  Vector3 scale_;
};

// Names the node on the other side; false when it has none.
bool Mirror(std::string& node) {
  for (const auto& [left, right] : mirrorNodes) {
    if (node != left && node != right) continue;
    node = node == left ? right : left;
    return true;
  }
  // Other names change only their first letter: "L_Hand" becomes "R_Hand". "Head" stays as it is
  // and gives false, and this result later decides the axis of the mirror.
  if (!node.starts_with("L_") && !node.starts_with("R_")) return false;
  node[0] = node[0] == 'L' ? 'R' : 'L';
  return true;
}

// Effects on the same node share one mirror, so repeated events don't pile up nodes. The scale is
// chosen when the mirror is made; later calls get it as it is. One negative axis turns left into
// right: z for a node that was exchanged for its partner, x for the others.
SceneObject& MirrorBelow(SceneObject& parent, bool isSwapped) {
  if (SceneObject* known = parent.FindChild("Mirror")) return *known;
  SceneObject& mirror = SceneObject::Create("Mirror", &parent);
  mirror.SetLayer(parent.Layer());
  mirror.SetLocalScale(isSwapped ? Vector3(1, 1, -1) : Vector3(-1, 1, 1));
  return mirror;
}

// With a format, only the format is asked for the node; the search below xform is for callers
// without one.
SceneObject* FindParent(const Playing& playing) {
  std::string name = playing.event.GetStringParamSafe(1);
  const bool isSwapped = playing.isLefthand && Mirror(name);
  SceneObject* parent = nullptr;
  if (!name.empty() && playing.format) {
    parent = playing.format->GetTransform(name, playing.Is(Flags::Target));
  } else if (!name.empty() && playing.xform) {
    parent = playing.xform->FindDeep(name);
  }
  // No name, or no such node: the effect plays on xform itself. That may be null, and then so is
  // the result.
  if (!parent) parent = playing.xform;
  // An effect at the camera needs no mirror, since PlaceAtCamera gives it another parent.
  const bool isMirrored = playing.isLefthand && parent && !playing.Is(Flags::Camera);
  return isMirrored ? &MirrorBelow(*parent, isSwapped) : parent;
}

void PlaceAtCamera(const Playing& playing, SceneObject& effect) {
  SceneObject* camera = RenderManager::isValid() ? RenderManager::instance()->mainCameraTransform() : nullptr;
  // Without a camera the effect stays below the parent it was made with.
  if (!camera) return;
  const bool isAttached = playing.Is(Flags::Attach);
  const Vector3 offset = playing.Is(Flags::Position) ? playing.VectorAt(0) : Vector3(0);
  effect.SetParent(isAttached ? camera : &EffectManager::instance()->Object(), engine::KeepPlacement::Local);
  // Attached, the offset is simply local to the camera. Otherwise it is turned with the camera and
  // added once: offset (0, 0, 5) at an unturned camera in (1, 2, 3) gives (1, 2, 8), and the
  // effect doesn't follow later.
  effect.SetLocalPosition(isAttached ? offset : camera->Position() + camera->Rotation() * offset);
}

void Place(const Playing& playing, SceneObject& effect) {
  if (playing.Is(Flags::Camera)) {
    PlaceAtCamera(playing, effect);
  } else if (playing.Is(Flags::Position)) {
    effect.SetLocalPosition(playing.VectorAt(0));
  }
  // With UseRootRotation the same three floats are added to the root's angles later, so they are
  // not set here.
  if (playing.Is(Flags::Rotation) && !playing.Is(Flags::UseRootRotation)) {
    effect.SetLocalEulerAngles(playing.VectorAt(3));
  }
  if (playing.Is(Flags::Scale)) effect.SetLocalScale(playing.VectorAt(6));
  if (playing.Is(Flags::RotateToOwner) && playing.owner && playing.xform) {
    const Vector3 way = playing.owner->Position() - playing.xform->Position();
    // Both may stand in the same place, and then there is no direction to look in.
    if (!Kavik::Math::NearEqual(way, Vector3(0))) {
      // The look rotation is in the world, so the inverse brings it into the space of xform. It
      // goes before the local rotation, which keeps the event's own turn on top of it.
      const Quaternion turn = inverse(playing.xform->Rotation()) * engine::LookRotation(way);
      effect.SetLocalRotation(turn * effect.LocalRotation());
    }
  }
  // Detaching comes last, as the steps above set values that are meant within the parent.
  if (!playing.Is(Flags::Attach)) effect.SetParent(&EffectManager::instance()->Object());
}

// Needs an xform, which Play checks. The angles are added axis by axis, not combined as rotations:
// a root turned by 90 around y and an event with 30 give 120. Without a turn the root's rotation
// is taken directly and not changed to angles and back.
void UseRootRotation(const Playing& playing, SceneObject& effect) {
  const Vector3 turn = playing.Is(Flags::Rotation) ? playing.VectorAt(3) : Vector3(0);
  const Quaternion root = playing.xform->Rotation();
  effect.SetRotation(turn == Vector3(0) ? root : engine::FromEuler(engine::ToEuler(root) + turn));
}

engine::Ref<EffectCtrl> Play(const std::string& name, const Playing& playing, bool& isLoop) {
  const bool isTarget = playing.Is(Flags::Target);
  // These returns leave isLoop false, as the callers have set it, so nobody waits to stop an
  // effect that isn't there.
  if ((isTarget && playing.isTargetSelf) || !EffectManager::isValid()) return nullptr;
  engine::Ref<EffectCtrl> made;
  {
    // Lasts to the end of this block, so the target has scale 1 while the effect is made, placed
    // and perhaps detached.
    const Unscaled unscaled(isTarget ? playing.xform : nullptr);
    SceneObject* parent = FindParent(playing);
    // A layer from 0 up is used as given. -1 takes the layer of the parent, and stays -1 if there
    // is none.
    const int layer = playing.layer >= 0 || !parent ? playing.layer : parent->Layer();
    made = EffectManager::instance()->Create(name, parent, layer, -1, -1, true, true);
    if (!made) return nullptr;
    Place(playing, made->Object());
  }
  SceneObject& effect = made->Object();
  if (isTarget && playing.xform) {
    const Vector3 scale = effect.LossyScale();
    // Takes the target's size out again: local scale 2 below a target of 3 is 6 in all, and 2 / 6
    // brings the whole to 1. A zero on some axis can't be divided by, so such an effect is left
    // alone.
    if (scale.x != 0 && scale.y != 0 && scale.z != 0) effect.SetLocalScale(effect.LocalScale() / scale);
  }
  if (playing.Is(Flags::UseRootRotation) && playing.xform) UseRootRotation(playing, effect);
  isLoop = !playing.Is(Flags::OneShot);
  effect.SetActive(true);
  return made;
}

// The background of special skills, which a gacha's direction shows by itself.
bool IsBackgroundOfGacha(std::string_view name) {
  // Asked both when an object effect is played and when one is deleted, so that events neither
  // start nor end what the gacha shows.
  return GachaScene::isShown && name == InGameSettings::Current().inGameBattle.specialBackGroundEffect;
}

template <class Infos, class Use>
void ForEvents(const Infos& infos, Use use) {
  for (const auto& info : infos) {
    for (const EventInfo& event : info.eventInfos) use(event);
  }
}

// The name of the object goes before the given one, which counts only when there is no object or
// it is no scene object.
void Cache(const std::string& name, engine::Object* object, bool isPreInstantiate) {
  auto* effect = dynamic_cast<SceneObject*>(object);
  const std::string& known = effect ? effect->Name() : name;
  if (known.empty()) return;
  const engine::Ref<EffectManagerEx> manager = EffectManagerEx::instance();
  if (isPreInstantiate) {
    manager->PreInstantiate(known);
  } else {
    manager->LoadAhead(known, effect);
  }
}

void CacheEffectsOf(const EventInfo& event, const ProceduralEventData& data, bool isPreInstantiate) {
  using enum ProceduralEventFormat::ID;
  switch (static_cast<ProceduralEventFormat::ID>(event.enumValue)) {
    case PLAY_EFFECT:
      Cache(event.GetStringParamSafe(0), nullptr, isPreInstantiate);
      break;
    case PLAY_EFFECT_OBJ:
    case PLAY_EFFECT_OBJ_REPLACE_TEXTURE:
    case ADV_PLAY_EFFECT:
      Cache("", event.GetObjectParamSafe(0, data), isPreInstantiate);
      break;
    case PLAY_EFFECT_OBJ_CEO_LV:
      // The level is known only when the event fires, so the effects of all three are cached.
      for (const int index : stringIndex3Object) Cache("", event.GetObjectParamSafe(index, data), isPreInstantiate);
      break;
    default:
      break;
  }
}

} // namespace

engine::Ref<EffectCtrl> OnProceduralEvent_PLAY_EFFECT(bool& isLoop, const EventInfo& event, SceneObject* xform,
                                                      int layer, IPlayEffectEventFormat* format, bool isTargetSelf,
                                                      SceneObject* owner) {
  isLoop = false;
  const std::string name = event.GetStringParamSafe(0);
  return name.empty() ? nullptr : Play(name, {event, xform, layer, format, isTargetSelf, owner}, isLoop);
}

engine::Ref<EffectCtrl> OnProceduralEvent_PLAY_EFFECT_OBJ(const ProceduralEventData* data, bool& isLoop,
                                                          const EventInfo& event, SceneObject* xform, int layer,
                                                          IPlayEffectEventFormat* format, bool isTargetSelf,
                                                          SceneObject* owner, bool isLefthand) {
  isLoop = false;
  if (!data) return nullptr;
  const bool isOfOffer = event.enumValue == static_cast<int32_t>(ProceduralEventFormat::ID::PLAY_EFFECT_OBJ_CEO_LV);
  // Levels 1, 2 and 3 become 0, 1 and 2 and so pick objects 0, 2 and 3. Level 0, before any offer,
  // counts as 1, and anything above 3 as 3.
  const int level = std::clamp(lastOfferLevel - 1, 0, 2);
  const auto* effect =
      dynamic_cast<SceneObject*>(event.GetObjectParamSafe(isOfOffer ? stringIndex3Object[level] : 0, *data));
  if (!effect || effect->Name().empty() || IsBackgroundOfGacha(effect->Name())) return nullptr;
  return Play(effect->Name(), {event, xform, layer, format, isTargetSelf, owner, isLefthand}, isLoop);
}

void OnProceduralEvent_DELETE_EFFECT(const EventInfo& event, EffectList& list, bool isImmediate) {
  const std::string name = event.GetStringParamSafe(0);
  if (!IsBackgroundOfGacha(name)) DeleteEffect(list, name, isImmediate);
}

void DeleteEffect(EffectList& list, std::string_view name, bool isImmediate) {
  if (name.empty()) return DeleteEffects(list);
  const auto found = std::ranges::find_if(
      list.datas, [&](const engine::Ref<EffectCtrl>& effect) { return effect && effect->Object().Name() == name; });
  if (found == list.datas.end()) return;
  // Keeps the effect alive and reachable after its entry has been erased.
  const engine::Ref<EffectCtrl> effect = *found;
  list.datas.erase(found);
  isImmediate ? effect->Delete() : effect->Stop();
}

void DeleteEffects(EffectList& list, bool isImmediate) {
  // The list is emptied before the first effect ends, so whatever looks at it meanwhile doesn't
  // find effects that are on their way out.
  for (const engine::Ref<EffectCtrl>& effect : std::exchange(list.datas, {})) {
    if (effect) isImmediate ? effect->Delete() : effect->Stop();
  }
}

void CacheEffects(AnimEventData* data, bool isPreInstantiate) {
  if (!data || !EffectManagerEx::isValid()) return;
  if (!isPreInstantiate) data->Initialize();
  const auto cache = [&](const EventInfo& event) { CacheEffectsOf(event, *data, isPreInstantiate); };
  ForEvents(data->stateInfos, cache);
  ForEvents(data->clipInfos, cache);
}

} // namespace PlayEffectEventFormat
