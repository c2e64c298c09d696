#pragma once

#include <cstdint>
#include <string_view>

#include "core/collections/List.h"
#include "core/events/AnimEventData.h"
#include "core/utility/Flags.h"

class EffectCtrl;
namespace engine {
class SceneObject;
}

// Knows the nodes at which the effects of events are played.
class IPlayEffectEventFormat {
 public:
  virtual engine::SceneObject* GetTransform(std::string_view name, bool isTargetEffect) = 0;

 protected:
  ~IPlayEffectEventFormat() = default;
};

// Plays and ends the effects that procedural events name, for whatever fires these.
namespace PlayEffectEventFormat {

using EventInfo = ProceduralEventData::EventInfo;
using EffectList = Kavik::Collections::List<engine::Ref<EffectCtrl>>;

// The first whole number of an effect's event; one without any has Position.
enum class Flags : int32_t {
  None = 0,
  Position = 1,          // floats 0 to 2: where it is in its parent, or as seen from the camera
  Rotation = 2,          // floats 3 to 5, in degrees
  Scale = 4,             // floats 6 to 8
  OneShot = 8,           // ends by itself; others last until they are stopped
  Attach = 16,           // moves along with its parent or the camera
  Target = 32,           // plays on the targets of an action, never on who acts
  Camera = 64,           // at the camera, not at a node
  RotateToOwner = 128,   // faces the one whose event it is
  UseRootRotation = 256, // turned as what it plays on
  FriendSideOnly = 512,
  OpponentSideOnly = 1024,
};

// The level of the leader's offer that was fired last: the battle tells it, and some events show others by it.
inline int32_t lastOfferLevel = 0;

// Null for an event that names no effect, or one that can't be made. `xform` is what the effect plays on: events may
// name a node of it, which the interface finds. `isLoop` tells that somebody must stop the effect.
engine::Ref<EffectCtrl> OnProceduralEvent_PLAY_EFFECT(bool& isLoop, const EventInfo& event, engine::SceneObject* xform,
                                                      int layer = -1, IPlayEffectEventFormat* format = nullptr,
                                                      bool isTargetSelf = true, engine::SceneObject* owner = nullptr);
// The same for an effect that the data has as an object; at a left-handed one left and right are exchanged.
engine::Ref<EffectCtrl> OnProceduralEvent_PLAY_EFFECT_OBJ(const ProceduralEventData* data, bool& isLoop,
                                                          const EventInfo& event, engine::SceneObject* xform,
                                                          int layer = -1, IPlayEffectEventFormat* format = nullptr,
                                                          bool isTargetSelf = true,
                                                          engine::SceneObject* owner = nullptr,
                                                          bool isLefthand = false);
void OnProceduralEvent_DELETE_EFFECT(const EventInfo& event, EffectList& list, bool isImmediate = false);

// Stops the first effect of that name, so that it fades away, or deletes it at once. An empty name stops all.
void DeleteEffect(EffectList& list, std::string_view name, bool isImmediate = false);
void DeleteEffects(EffectList& list, bool isImmediate = false);

// Loads all effects that the events name, or makes one of each in advance.
void CacheEffects(AnimEventData* data, bool isPreInstantiate = false);

} // namespace PlayEffectEventFormat

template <>
inline constexpr bool IsFlags<PlayEffectEventFormat::Flags> = true;
