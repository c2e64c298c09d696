#pragma once

#include <cstdint>

#include "core/collections/List.h"
#include "core/objects/ComponentSingleton.h"
#include "stage/objects/CharacterObject.h"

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

  COMPONENT(StageObjectManager, ComponentSingleton<StageObjectManager>)
};
