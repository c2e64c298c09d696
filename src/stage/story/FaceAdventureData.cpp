/*
 * Turns a face type into the shapes of that look, using its number as the index into a table of
 * members.
 */
#include "stage/story/FaceAdventureData.h"

#include <iterator>

#include "core/objects/SettingsClass.h"

static const SettingsClass<FaceAdventureData> registeredFaceAdventureData;

const FaceAdventureData::ShapeGroup* FaceAdventureData::GetFaceData(FaceType type) const {
  using Data = FaceAdventureData;
  // The order has to follow the values of FaceType: 0 gives Normal, 2 gives Serious, and 22, the
  // last, gives Ex_4.
  static constexpr ShapeGroup Data::*groups[] = {
      &Data::Normal,    &Data::Normal_close, &Data::Serious, &Data::Serious_close, &Data::Scream,    &Data::Pain,
      &Data::Cool,      &Data::Smile,        &Data::Laugh,   &Data::Angry,         &Data::Sad,       &Data::Cry,
      &Data::Trouble,   &Data::Surprise,     &Data::Shy,     &Data::Special_1,     &Data::Special_2, &Data::Special_3,
      &Data::Special_4, &Data::Ex_1,         &Data::Ex_2,    &Data::Ex_3,          &Data::Ex_4};
  // As size_t a negative value becomes huge, so one comparison turns away both ends.
  const auto index = static_cast<size_t>(type);
  return index < std::size(groups) ? &(this->*groups[index]) : nullptr;
}
