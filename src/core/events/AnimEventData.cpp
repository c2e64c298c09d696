/*
 * Turns the names of states and clips into the hashes by which their events are found. States use
 * the animator's motion hash and clips the general text hash.
 */
#include "core/events/AnimEventData.h"

#include "core/objects/SettingsClass.h"
#include "core/text/Hash.h"
#include "engine/motion/AnimatorController.h"

static const SettingsClass<AnimEventData> registeredAnimEvents;

int32_t AnimEventData::baseLayerHash() {
  static const int32_t hash = Hash::GetHashCode("Base Layer");
  return hash;
}

void AnimEventData::AnimInfo::Initialize(int32_t (*hashOf)(std::string_view name)) {
  const std::string_view text = name;
  const size_t layerEnd = text.find('.');
  const bool hasLayer = layerEnd != std::string_view::npos;
  // "Face.smile" gives smile and Face, "Body.Arm.wave" gives wave and Body. A name without a dot
  // belongs to the base layer; an empty one gets layer 0.
  nameHash = hashOf(hasLayer ? text.substr(text.rfind('.') + 1) : text);
  layerHash = text.empty() ? 0 : hasLayer ? Hash::GetHashCode(text.substr(0, layerEnd)) : baseLayerHash();
}

int32_t AnimEventData::StateInfo::GetHashCode(std::string_view name) {
  return engine::MotionHash(name);
}

int32_t AnimEventData::ClipInfo::GetHashCode(std::string_view name) {
  return Hash::GetHashCode(name);
}

void AnimEventData::Initialize() {
  InitializeProceduralInfos(stateInfos);
  InitializeProceduralInfos(clipInfos);
}
