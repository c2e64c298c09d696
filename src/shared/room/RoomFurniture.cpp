/*
 * Loads the places of the office, then a model for each piece of furniture that is shown, and puts
 * it under its place. This is one task with two waits, since the places must be there before the
 * furniture can look for its own by name.
 */
#include "shared/room/RoomFurniture.h"

#include "assets/load/AssetLoader.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/OfficeTables.h"
#include "engine/text/Format.h"
#include "game/room/OfficeFurniture.h"
#include "stage/scene/RoomStageTimeZone.h"

using engine::SceneObject;

engine::Task<> RoomFurniture::DoShow() {
  if (!DiffResultDataManagerGen::isValid() || !OfficeRoomFurnitureContainer::instance()) co_return;
  const engine::Ref<AssetLoader> loader = &Object().Add<AssetLoader>();
  const auto places = loader->LoadAndInstantiate<SceneObject>(AssetPath("xor/one/furniture/office_places"), &Object(),
                                                              Object().Layer(), AssetLoadFlag::IgnoreError);
  co_await loader->Wait();
  const SceneObject* office = places ? places->GetAsset<SceneObject>() : nullptr;
  if (!office) co_return;
  using enum OfficeRoomFurnitureType;
  for (const auto type : {Main, Ornament, WallHanging, Poster}) Furnish(*loader, *office, type);
  // Without this wait coming() would end before the furniture stands there, and the hours would be
  // applied too early for it.
  co_await loader->Wait();
  // It came as it looks in the morning.
  if (const auto hours = RoomStageTimeZone::instance()) hours->Apply(hours->nowTimeZoneIndex);
}

// A place is named after the type and the piece's number in the list, as in Poster_1. A missing
// row or place skips just that piece, and the others keep their numbers. Model 12 loads
// furniture_000000012.
void RoomFurniture::Furnish(AssetLoader& loader, const SceneObject& places, OfficeRoomFurnitureType type) {
  const std::vector<int32_t> shown = OfficeFurniture::Shown(type);
  for (size_t i = 0; i < shown.size(); i++) {
    const auto row = OfficeRoomFurnitureContainer::Find(shown[i]);
    SceneObject* place = places.FindDeep(std::string(engine::EnumName(type)) + "_" + std::to_string(i));
    if (!row || !place) continue;
    loader.LoadAndInstantiate<SceneObject>(
        AssetPath(engine::Format("xor/one/furniture/furniture_{0:D9}", row->modelid)), place, place->Layer(),
        AssetLoadFlag::IgnoreError);
  }
}
