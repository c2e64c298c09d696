#pragma once

#include <string>
#include <string_view>

#include "battle/stage/InGameCharacterLoader.h"
#include "core/collections/List.h"
#include "core/objects/ComponentSingleton.h"
#include "stage/objects/CharacterObject.h"

class InGameCharacterObject;

// Knows all stage objects that are active, in the order in which they came.
class StageObjectManager : public ComponentSingleton<StageObjectManager> {
 public:
  Kavik::Collections::List<engine::Ref<StageObject>> stageObjectList;
  Kavik::Collections::List<engine::Ref<CharacterObject>> characterObjectList; // those of them that are characters

  static void Create(engine::SceneObject* parent = nullptr);
  static void Destroy();

  void AddObject(StageObject& object);
  void RemoveObject(StageObject& object);

  // Null when there is none of that id.
  StageObject* GetStageObject(int32_t id) const;
  CharacterObject* GetCharacterObject(int32_t id) const;
  bool IsLoading() const;

  // Makes a character for battles and begins to load it; it is there at once, its model comes later.
  static InGameCharacterObject& CreateInGameCharacter(
      std::string_view objectName, int32_t modelId, int32_t animId, int32_t eventId, int32_t spEventId,
      std::string_view spName = {}, bool isSelf = true, engine::SceneObject* parent = nullptr,
      InGameCharacterLoader::OnLoadComplete onLoadComplete = nullptr, bool loadCache = true,
      InGameCharacterLoader::LoadFlags loadFlags = InGameCharacterLoader::LoadFlags::None);

  COMPONENT(StageObjectManager, ComponentSingleton<StageObjectManager>)
};
