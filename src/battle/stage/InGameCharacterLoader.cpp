#include "battle/stage/InGameCharacterLoader.h"

#include "battle/stage/InGameCharacterObject.h"
#include "stage/objects/StageObjectManager.h"

// Models of battles aren't there yet: the character stands without one.
void InGameCharacterLoader::Load(int32_t newModelId, int32_t newAnimId, int32_t /*eventId*/, int32_t /*spEventId*/,
                                 std::string_view /*spName*/, bool /*isSelf*/, int /*layer*/, bool /*loadCache*/,
                                 OnLoadComplete onLoadComplete, LoadFlags /*loadFlags*/) {
  modelId = newModelId;
  animId = newAnimId;
  target = Get<CharacterObject>();
  if (target) target->SetLoader(this);
  onLoadComplete(*this);
}

InGameCharacterObject& InGameCharacterLoader::CreateInGameCharacter(std::string_view objectName, int32_t modelId,
                                                                    int32_t animId, int32_t eventId, int32_t spEventId,
                                                                    std::string_view spName, bool isSelf,
                                                                    engine::SceneObject* parent,
                                                                    OnLoadComplete onLoadComplete, bool loadCache,
                                                                    LoadFlags loadFlags) {
  if (!parent && StageObjectManager::isValid()) parent = &StageObjectManager::instance()->Object();
  engine::SceneObject& object = engine::SceneObject::Create(objectName, parent);
  auto& character = object.Add<InGameCharacterObject>();
  object.Add<InGameCharacterLoader>().Load(modelId, animId, eventId, spEventId, spName, isSelf, -1, loadCache,
                                           std::move(onLoadComplete), loadFlags);
  return character;
}
