#include "stage/objects/StageObjectManager.h"

#include "battle/stage/InGameCharacterObject.h"
#include "core/collections/KavikListEx.h"

using engine::SceneObject;

namespace {

template <class T>
T* FindById(const Kavik::Collections::List<engine::Ref<T>>& objects, int32_t id) {
  return KavikListEx::Find(objects, [&](const engine::Ref<T>& object) { return object && object->id == id; }).Get();
}

} // namespace

void StageObjectManager::Create(SceneObject* parent) {
  if (!isValid()) SceneObject::Create("StageObjectManager", parent).Add<StageObjectManager>();
}

void StageObjectManager::Destroy() {
  if (isValid()) engine::Destroy(&instance()->Object());
}

void StageObjectManager::AddObject(StageObject& object) {
  if (!KavikListEx::Contains(stageObjectList, &object)) stageObjectList.Add(&object);
  auto* character = object.As<CharacterObject>();
  if (character && !KavikListEx::Contains(characterObjectList, character)) characterObjectList.Add(character);
}

void StageObjectManager::RemoveObject(StageObject& object) {
  stageObjectList.Remove(&object);
  if (auto* character = object.As<CharacterObject>()) characterObjectList.Remove(character);
}

StageObject* StageObjectManager::GetStageObject(int32_t id) const {
  return FindById(stageObjectList, id);
}

CharacterObject* StageObjectManager::GetCharacterObject(int32_t id) const {
  return FindById(characterObjectList, id);
}

bool StageObjectManager::IsLoading() const {
  return KavikListEx::Any(stageObjectList,
                          [](const engine::Ref<StageObject>& object) { return object && object->isLoading; });
}

InGameCharacterObject& StageObjectManager::CreateInGameCharacter(
    std::string_view objectName, int32_t modelId, int32_t animId, int32_t eventId, int32_t spEventId,
    std::string_view spName, bool isSelf, SceneObject* parent, InGameCharacterLoader::OnLoadComplete onLoadComplete,
    bool loadCache, InGameCharacterLoader::LoadFlags loadFlags) {
  if (!parent && isValid()) parent = &instance()->Object();
  SceneObject& object = SceneObject::Create(objectName, parent);
  auto& character = object.Add<InGameCharacterObject>();
  object.Add<InGameCharacterLoader>().Load(modelId, animId, eventId, spEventId, spName, isSelf, -1, loadCache,
                                           std::move(onLoadComplete), loadFlags);
  return character;
}
